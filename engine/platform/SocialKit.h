#pragma once

#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/drawing/chip/Image.h"
#include "engine/objects/Coroutine.h"

// What a social network offers to games: its login, its web API and its dialogs. Each network has its own kit. This base class stands in on
// devices without one, and never starts. Kits are used on the main thread and answer there, in a later frame.
class SocialKit {
public:
    enum class Network { Facebook, Odnoklassniki };
    using Arguments = std::vector<std::pair<std::string, std::string>>;

    struct Token {
        std::string userId;
        std::string text;  // a secret: it proves the login
        std::vector<std::string> permissions;
        long long expires = 0;  // Unix time in seconds; 0: never
    };
    struct User {
        std::string id, firstName, lastName, picture;
    };
    struct Result {
        std::string error;  // empty on success, and when the player has cancelled
        bool cancelled = false;
        std::string body;  // JSON, as the network sent it, also for a refusal

        bool Succeeded() const { return error.empty() && !cancelled; }
    };
    // A part of a post.
    struct Media {
        enum class Kind { Text, Photo, Application };
        Kind kind = Kind::Text;
        std::string text;
        Image photo;
        // For an application. The marks are the game's own names for picture and action, which only the network reads.
        std::string imageUrl, imageMark, imageTitle, actionText, actionMark;
    };

    static SocialKit& Of(Network network);
    static void Install(Network network, std::unique_ptr<SocialKit> kit);
    virtual ~SocialKit() = default;

    virtual Task<bool> Initialize();  // restores a stored login; may be called again
    virtual bool IsInitialized() const { return false; }
    virtual std::string AppId() const { return {}; }
    virtual void ActivateApp() {}         // counts a visit for the network's statistics
    virtual Task<std::string> AppLink();  // the link that opened the game; empty if there was none

    virtual Task<Result> LogIn(std::vector<std::string> permissions);  // empty: those of the kit's own configuration
    virtual void LogOut() {}
    virtual std::optional<Token> AccessToken() const { return {}; }
    virtual bool IsLoggedIn() const { return false; }

    virtual bool IsAccessTokenExpired() const { return false; }
    virtual bool IsRefreshTokenValid() const { return false; }
    virtual Task<bool> RefreshAccessToken();
    virtual Task<bool> RefreshOAuth();  // asks the player again

    // For the user who is logged in.
    virtual Task<std::optional<User>> CurrentUser();
    virtual Task<Result> Api(std::string methodOrPath, Arguments arguments = {});
    virtual Task<Result> Invite(std::string message);  // "to" in its answer names those who were invited
    virtual Task<Result> ShareLink(std::string link);  // its answer may have a "post_id"
    virtual Task<Result> Publish(std::vector<Media> media);
};
