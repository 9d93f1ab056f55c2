#pragma once

#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/drawing/chip/Image.h"
#include "engine/objects/Coroutine.h"

// What a social network gives to games: its login, its web API and its dialogs. There is one kit a network. As it stands this is
// the kit of a device that has none: it doesn't start. Kits are used on the main thread and answer there, on a later frame.
class SocialKit {
public:
    enum class Network { Facebook, Odnoklassniki };
    using Arguments = std::vector<std::pair<std::string, std::string>>;

    struct Token {
        std::string userId;
        std::string text;  // a secret: it proves the login
        std::vector<std::string> permissions;
        long long expires = 0;  // Unix second; 0: never
    };
    struct User {
        std::string id, firstName, lastName, picture;
    };
    struct Result {
        std::string error;  // empty on success, and when the player has cancelled
        bool cancelled = false;
        std::string body;  // JSON, as the network sent it; also that of a refusal

        bool Succeeded() const { return error.empty() && !cancelled; }
    };
    // A piece of a post.
    struct Media {
        enum class Kind { Text, Photo, Application };
        Kind kind = Kind::Text;
        std::string text;
        Image photo;
        // Of an application. The marks are the game's own names for picture and action, for the network alone: nothing here reads them.
        std::string imageUrl, imageMark, imageTitle, actionText, actionMark;
    };

    static SocialKit& Of(Network network);
    static void Install(Network network, std::unique_ptr<SocialKit> kit);
    virtual ~SocialKit() = default;

    virtual Task<bool> Initialize();  // brings a stored login back; may be asked again
    virtual bool IsInitialized() const { return false; }
    virtual std::string AppId() const { return {}; }
    virtual void ActivateApp() {}         // counts a visit for the network's statistics
    virtual Task<std::string> AppLink();  // through which the game was opened; empty when there is none

    virtual Task<Result> LogIn(std::vector<std::string> permissions);  // none: those of the kit's own configuration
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
    virtual Task<Result> Invite(std::string message);  // its answer's "to" names who was invited
    virtual Task<Result> ShareLink(std::string link);  // its answer may have a "post_id"
    virtual Task<Result> Publish(std::vector<Media> media);
};
