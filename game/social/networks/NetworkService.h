#pragma once

#include "engine/objects/Component.h"
#include "game/link/networks/ISocialService.h"

// The common part of all networks' services. Each is a component on the hub's object, and lasts as long as the program.
class NetworkService : public Component, public ISocialService {
public:
    SocialPlatform Platform() const override { return platform; }
    SocialCurrency Currency() const override { return currency; }
    std::optional<Tanks::Models::Player> Player() const override { return player; }
    std::vector<Shared<SocialNetworkGroup>> AllSocialGroups() const override { return allSocialGroups; }
    std::vector<std::string> GetFriendsAppUsersIds() override { return friendsAppUsers; }

    // Most networks don't have these.
    void ShowPayment(const std::string&) override {}
    void PostNewLevelToWall() override {}
    void PostAchievement(AchievementsIds::Id, const std::string&) override {}

    // Spare: nothing calls these.
    std::optional<SocialPrice> GetPriceById(const std::string& itemId) const { return {}; }
    std::string GetPriceStringById(const std::string& itemId) const;

protected:
    NetworkService(SocialPlatform platform, SocialCurrency currency) : platform(platform), currency(currency) {}

    // With only a user's id, anybody could impersonate that user, so the game server has the network confirm the token.
    static void AddProof(AuthParams& pairs, const std::string& token);

    std::optional<Tanks::Models::Player> player;  // set when a login is complete, and kept after a logout; a PageService has none
    std::vector<Shared<SocialNetworkGroup>> allSocialGroups;
    std::vector<std::string> friendsAppUsers;  // ids of the friends who also play this game

private:
    const SocialPlatform platform;
    const SocialCurrency currency;
};
