#pragma once

#include <string>

#include "engine/web/WebRequest.h"
#include "game/link/requests/HttpError.h"
#include "game/options/JsonPrefs.h"

namespace Http {
class Request;

// What the game server answered. Its changes to the profile are in force by the time that anybody sees it.
class Response {
public:
    explicit Response(const Request& request);  // reads a finished one

    bool HaveErrors = true;
    std::string error;
    Error ServerError = Error::NoError;
    bool IsNetworkError() const { return HaveErrors && Headers.empty(); }  // nothing came back
    // Game and server have different ones. A network that lets nobody play answers 403, too, but with a page.
    bool IsKeyRefused() const { return isWronglySigned || (HttpStatusCode == 403 && text.empty()); }

    long long status = -1;  // as answered; 0 is a refusal
    JsonPrefs Prefs;        // the answer itself
    const Json* Data() const { return Prefs.GetDataAsDictionary(); }
    std::string text;

    int HttpStatusCode = 0;
    std::string HttpStatusMessage;
    WebHeaders Headers;

private:
    // Each step is taken when those before it succeeded.
    bool HasArrived(const WebRequest& result);
    bool IsSignedFor(const Request& request);
    bool IsReadable();
    bool IsAccepted();

    void ReadMaintenance();
    void React() const;  // to a refusal that ends more than the request
    void Apply() const;  // what any answer may bring

    bool Fail(std::string why);  // on the way; always false

    bool isWronglySigned = false;
};
}
