#pragma once

#include <string>

#include "engine/objects/Shared.h"
#include "engine/web/WebRequest.h"

namespace Http {
class Response;

// A question to the game server. Http::Manager makes and runs it.
class Request {
public:
    explicit Request(std::string url) : Url(std::move(url)) {}

    const std::string Url;
    WebForm Form;  // add the fields in the order in which they are to be sent
    WebHeaders Headers;
    WebRequest Result;  // once it is on its way

    WebRequest CreateWWW();                 // adds what every request carries, signs it and sends it; a second call sends the very same
    const Shared<Response>& GetResponse();  // of a finished one

    static std::string computeRequestHash(const std::string& key, const WebForm& form);

private:
    Shared<Response> m_response;
};
}
