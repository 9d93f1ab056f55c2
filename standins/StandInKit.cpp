/*
 * Puts the interface of a social kit on top of an account, which does the logging in, calling and
 * posting. Initialize has to finish first, because the kit shows no token before that.
 */
#include "standins/StandInKit.h"

#include <ctime>

#include "standins/Collector.h"

using StandIns::Json;

// The account is built from the member name, so name must stay declared before account in the
// class.
StandInKit::StandInKit(Network network, Start start)
    : name(network == Network::Facebook ? "facebook" : "odnoklassniki"), start(std::move(start)), account(name) {}

Task<bool> StandInKit::Initialize() {
    co_await NextFrame;
    const std::vector<std::string> granted = {"public_profile", "email", "user_friends"};
    // A failed login is ignored: the kit still becomes initialized, only without a token.
    if (start.isOnPage && !isInitialized) co_await account.LogInSilently(granted);
    co_return isInitialized = true;
}

void StandInKit::ActivateApp() {
    Collector::Report(name, "activated");
}

Task<std::string> StandInKit::AppLink() {
    co_await NextFrame;
    co_return start.link;
}

// ---- The token

bool StandInKit::IsAccessTokenExpired() const {
    // IsLoggedIn comes first because it guarantees the token that is dereferenced after it.
    return IsLoggedIn() && account.Token()->expires < std::time(nullptr);
}

Task<bool> StandInKit::RefreshAccessToken() {
    co_await NextFrame;
    co_return IsLoggedIn() && (co_await account.LogInSilently(account.Token()->permissions)).Succeeded();
}

// Unlike RefreshAccessToken, this asks the user again.
Task<bool> StandInKit::RefreshOAuth() {
    co_return (co_await account.LogIn({})).Succeeded();
}

// ---- The user

// The game only asks Odnoklassniki's kit for this, so the names are that network's.
Task<std::optional<SocialKit::User>> StandInKit::CurrentUser() {
    // An unreadable body gives a discarded value, on which at() throws just as it does for a
    // missing field; both end as no user.
    const Json user = Json::parse((co_await account.Call("users.getCurrentUser")).body, nullptr, false);
    try {
        co_return User{user.at("uid"), user.at("first_name"), user.at("last_name"), user.at("pic_1")};
    } catch (const Json::exception&) {
        co_return std::nullopt;
    }
}

Task<SocialKit::Result> StandInKit::Publish(std::vector<Media> media) {
    std::string text;
    Arguments details;
    for (const Media& piece : media) {
        // The last text replaces earlier ones, whereas pictures add up. A photo is described by
        // its size, such as "640x480".
        if (piece.kind == Media::Kind::Text) text = piece.text;
        if (piece.kind == Media::Kind::Application) details.emplace_back("picture", piece.imageUrl);
        if (piece.kind == Media::Kind::Photo)
            details.emplace_back("picture", std::to_string(piece.photo.width) + "x" + std::to_string(piece.photo.height));
    }
    return account.Post(text, details);
}
