#pragma once

#include "game/link/networks/ISocialService.h"

// The service used while the player is logged out. Anything they want to share opens the page for linking a network.
class SocialService : public ISocialService {
public:
    bool IsLoggedIn() const override { return false; }
    bool IsInitialized() const override { return false; }
    SocialPlatform Platform() const override { return SocialPlatform::Undefined; }
    SocialCurrency Currency() const override { return SocialCurrency::Mailik; }  // any value will do, because nothing is sold here
    std::optional<Tanks::Models::Player> Player() const override { return {}; }

    void Login() override {}
    void Logout() override {}
    std::string Uid() const override { return {}; }
    std::string AvatarUrl() const override { return {}; }
    void InviteFriend() override { OpenSettingsSocialTab(); }
    void ShowPayment(const std::string&) override {}
    AuthParams GetAuthParams() const override { return {}; }

    void PostNewLevelToWall() override { OpenSettingsSocialTab(); }
    void Post(const std::string&, const Image&) override { OpenSettingsSocialTab(); }
    void PostAchievement(AchievementsIds::Id, const std::string&) override { OpenSettingsSocialTab(); }

    std::vector<std::string> GetFriendsAppUsersIds() override { return {}; }
    void UpdateSocialActivity() override {}
    void JoinGroup(const std::string&) override {}
    std::vector<Shared<SocialNetworkGroup>> AllSocialGroups() const override { return {}; }

    static void OpenSettingsSocialTab();

    // Spare: nothing calls these. The store and the networks' own shops name their prices.
    SocialPrice GetPriceById(const std::string& itemId) const { return {1, SocialCurrency::Dollar}; }
    std::string GetPriceStringById(const std::string& itemId) const { return {}; }
};
