#pragma once

#include <string>

#include "engine/web/WebRequest.h"
#include "game/link/requests/JsonPrefs.h"
#include "rules/HttpError.h"

namespace Http {
class Request;

// An answer from the game server. Its profile changes have been applied by the time that anyone sees it.
class Response {
public:
    explicit Response(const Request& request);  // reads a finished request

    bool HaveErrors = true;
    std::string error;
    Error ServerError = Error::NoError;
    bool IsNetworkError() const { return HaveErrors && Headers.empty(); }  // nothing came back
    // Whether the game and the server have different signing keys. A network that blocks the game also answers 403, but with a page.
    bool IsKeyRefused() const { return isWronglySigned || (HttpStatusCode == 403 && text.empty()); }

    long long status = -1;  // as sent by the server; 0 is a refusal
    JsonPrefs Prefs;        // the answer itself
    const Json* Data() const { return Prefs.GetDataAsDictionary(); }
    std::string text;

    int HttpStatusCode = 0;
    std::string HttpStatusMessage;
    WebHeaders Headers;

private:
    // Each step runs only if the previous ones succeeded.
    bool HasArrived(const WebRequest& result);
    bool IsSignedFor(const Request& request);
    bool IsReadable();
    bool IsAccepted();

    void ReadMaintenance();
    void React() const;  // to refusals that affect more than the request
    void Apply() const;  // applies the changes that any answer may contain

    bool Fail(std::string why);  // for errors on the way; always returns false

    bool isWronglySigned = false;
};
}
