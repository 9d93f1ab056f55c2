#pragma once

#include "engine/platform/SocialKit.h"
#include "standins/StandInAccount.h"

// The kit of Facebook or Odnoklassniki. It starts even if its host is down, as a phone's does without a connection.
class StandInKit : public SocialKit {
public:
    struct Start {
        std::string link;       // the link that opened the game
        bool isOnPage = false;  // in a network's page, which has logged the user in
    };
    StandInKit(Network network, Start start);

    Task<bool> Initialize() override;
    bool IsInitialized() const override { return isInitialized; }
    std::string AppId() const override { return StandInAccount::appId; }
    void ActivateApp() override;
    Task<std::string> AppLink() override;

    Task<Result> LogIn(std::vector<std::string> permissions) override { return account.LogIn(std::move(permissions)); }
    void LogOut() override { account.LogOut(); }
    std::optional<Token> AccessToken() const override { return isInitialized ? account.Token() : std::nullopt; }
    bool IsLoggedIn() const override { return isInitialized && account.Token(); }

    bool IsAccessTokenExpired() const override;
    bool IsRefreshTokenValid() const override { return IsLoggedIn(); }
    Task<bool> RefreshAccessToken() override;
    Task<bool> RefreshOAuth() override;

    Task<std::optional<User>> CurrentUser() override;
    Task<Result> Api(std::string method, Arguments arguments) override { return account.Call(std::move(method), std::move(arguments)); }
    Task<Result> Invite(std::string message) override { return account.Invite(std::move(message)); }
    Task<Result> ShareLink(std::string link) override { return account.Post(std::move(link)); }
    Task<Result> Publish(std::vector<Media> media) override;

private:
    const std::string name;
    const Start start;
    StandInAccount account;
    bool isInitialized = false;
};
