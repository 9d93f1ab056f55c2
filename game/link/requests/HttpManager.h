#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/objects/Component.h"
#include "game/link/requests/HttpRequest.h"
#include "game/link/requests/HttpServer.h"
#include "rules/HttpError.h"

namespace Http {
// The game's connection to the game server. Requests are signed, answers are checked, and an answer's profile changes are applied before
// its callback runs. Purchases for gold or silver go through Checkout.
//     auto request = Http::Manager::CreateRequest("/player/feedback");
//     request->Form.Add("message", text);
//     Http::Manager::StartAsyncRequest(request, {this, &FeedbackForm::OnSent}, {this, &FeedbackForm::OnNotSent});
class Manager : public Component {
public:
    using WWWResultCallback = Handler<const Response&>;
    using ResultCallback = Handler<bool, const Response&>;  // whether it succeeded

    static Ref<Manager> Instance();  // created on first use; outlives all scenes, and so can what is attached to it

    static Shared<Request> CreateRequest(const std::string& path);
    static void StartAsyncRequest(const Shared<Request>& request, WWWResultCallback success = {}, WWWResultCallback failure = {});
    static Task<Shared<Response>> Send(Shared<Request> request);  // for coroutines: co_await gives the answer

    // The player's region, which selects the Http::Server. Requests fail until it is set.
    static WorldRegion Region();
    static void Region(WorldRegion region);
    static std::string CurrentServer();                                // "https://host"
    static const std::string& NetPostfix();                            // the region's letter, which gives its players separate battle rooms
    static std::vector<Http::Server> GetAvailableServers();            // for the player to choose from
    static std::optional<Http::Server> GetServer(WorldRegion region);  // none if the installation's settings don't name it

    static const std::string& SessionToken();
    static void SessionToken(const std::string& token);
    static int RequestNum();  // of the last request in this run; the game server recognises repeated requests by it
    static void RequestNum(int number);

    // Requests that several places make.
    static void Register(const std::string& email, ResultCallback result);
    static void Login(const std::string& email, const std::string& password, ResultCallback result);
    static void RateThisGame(WWWResultCallback success, WWWResultCallback failure);
    static void RateThisGameCancel(WWWResultCallback success, WWWResultCallback failure);
    static void ChangeNickName(const std::string& nick, WWWResultCallback success, WWWResultCallback failure);
    static void RejectNickName(ResultCallback result);
    static void FuelForInvite(ResultCallback result);

    // Reports to the developers. Nothing waits for an answer.
    static void ReportStats(const std::string& location, const std::string& action,
                            const std::vector<std::pair<std::string, std::string>>& pairs = {});
    static void ReportException(const std::string& action, const std::exception& exception);

    static constexpr const char* ROUTE_PROFILE = "/public/profile/";
    static constexpr const char* ROUTE_RESETPASSWORD = "/public/resetPassword/";
    static constexpr const char* ROUTE_SUPPORT = "/public/profile/feedback";
    static void OpenURL(const std::string& path);  // opens a page of the game server, logged in as this player

    static std::string LocalizeServerErrCode(int code);
    static std::string LocalizeServerErrCode(Error code) { return LocalizeServerErrCode(int(code)); }

    static constexpr const char* signatureHeader = "X-SIGNATURE";

    // For developers. These log only while debug output is on, by this switch or by the game server's. Only this switch also logs
    // what is sent.
    static inline bool useDebugOutput = false;
    static bool IsDebugOutput();
    static void dbg(const std::string& text);
    static void dbgWarn(const std::string& text);

    void WhenWoken() override;

    // Spare: nothing calls these.
    static std::string computeHash(const std::string& text);  // SHA-512, hexadecimal
    static const std::string& Protocol();
    static const std::string& Server();
};
}
