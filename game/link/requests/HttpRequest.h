#pragma once

#include <string>

#include "engine/objects/Shared.h"
#include "engine/web/WebRequest.h"

namespace Http {
class Response;

// A request to the game server. Http::Manager creates and sends it.
class Request {
public:
    explicit Request(std::string url) : Url(std::move(url)) {}

    const std::string Url;
    WebForm Form;  // add the fields in the order in which they are to be sent
    WebHeaders Headers;
    WebRequest Result;  // set once the request is sent

    WebRequest CreateWWW();                 // adds the common fields, signs the request and sends it; a second call sends exactly the same
    const Shared<Response>& GetResponse();  // of a finished request

    static std::string computeRequestHash(const std::string& key, const WebForm& form);

private:
    Shared<Response> m_response;
};
}
