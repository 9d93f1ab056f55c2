#pragma once

#include "engine/drawing/chip/Image.h"
#include "engine/objects/Coroutine.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/social/networks/NetworkService.h"

class CallbackPool;
namespace Http {
class Response;
}

// A network whose web page hosts the game. The page has logged the player in before the game starts, so such a service is never "logged in"
// or "initialised" itself. It only reports the login once it knows who the player is.
class PageService : public NetworkService {
public:
    bool IsLoggedIn() const override { return false; }
    bool IsInitialized() const override { return false; }
    void InviteFriend() override { CallPage("InviteFriend"); }
    void UpdateSocialActivity() override {}

    void WhenWoken() override;

protected:
    using NetworkService::NetworkService;

    struct Upload {
        std::string picture;  // identifies it to the network: an id, an address or a record; empty if the upload failed
        std::string error;
    };

    static void CallPage(const std::string& function, const std::vector<std::string>& arguments = {});
    static void Listen(const std::string& message, Handler<std::string> handler);
    // Calls a function of the page, with a callback's id as the last argument. Returns the page's answer: a text as it is, anything else as
    // JSON, and an empty text if no answer comes in time.
    Task<std::string> AskPage(std::string function, std::vector<std::string> arguments);

    // A page can't post to other hosts, so pictures go through the game server. It passes them on to `uploadUrl`, or hosts them itself if
    // that is empty.
    static Task<Shared<Http::Response>> SendPicture(std::string path, Image picture, std::string uploadUrl = {});
    static void TellOfFailedPost(const std::string& error);

    Ref<CallbackPool> callbackPool;
};
