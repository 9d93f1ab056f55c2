#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/objects/Handler.h"
#include "engine/objects/Shared.h"
#include "game/foundation/tools/OrderedMap.h"
#include "game/link/networks/Player.h"
#include "game/link/networks/SocialPlatform.h"
#include "game/link/networks/SocialPrice.h"

struct Image;
class SocialNetworkGroup;
namespace AchievementsIds {
enum class Id;
}

ENUM(SocialInitializationState, Success, Error)

// The game's interface to a social network.
struct ISocialService {
    using AuthParams = OrderedMap<std::string, std::string>;

    virtual ~ISocialService() = default;

    Event<ISocialService&, SocialInitializationState> InitializationFinished;  // not every network raises it; OkMobile does at each login
    Event<ISocialService&> LoginSucceed;                                       // also for a stored login at the start
    Event<> LoginFail, LogoutSucceed;
    Event<std::string> GroupJoined;  // the player is, or has become, a member of the group with this id
    Event<> GroupJoinErrorOccured;

    virtual bool IsLoggedIn() const = 0;
    virtual bool IsInitialized() const = 0;
    virtual SocialPlatform Platform() const = 0;
    virtual SocialCurrency Currency() const = 0;
    virtual std::optional<Tanks::Models::Player> Player() const = 0;  // who is logged in

    virtual void Login() = 0;  // ends in LoginSucceed or LoginFail
    virtual void Logout() = 0;
    virtual std::string Uid() const = 0;
    virtual std::string AvatarUrl() const = 0;
    virtual void InviteFriend() = 0;
    virtual void ShowPayment(const std::string& itemId) = 0;
    virtual AuthParams GetAuthParams() const = 0;  // fields that tell the game server who is logged in

    virtual void PostNewLevelToWall() = 0;
    virtual void Post(const std::string& text, const Image& picture) = 0;
    virtual void PostAchievement(AchievementsIds::Id achievement, const std::string& text) = 0;

    virtual std::vector<std::string> GetFriendsAppUsersIds() = 0;  // ids of the friends who also play this game
    virtual void UpdateSocialActivity() = 0;  // reports the player's new activities there, through SocialSettings::ReportSocialActivity
    virtual void JoinGroup(const std::string& groupId) = 0;                       // ends in GroupJoined or GroupJoinErrorOccured
    virtual std::vector<Shared<SocialNetworkGroup>> AllSocialGroups() const = 0;  // the game's own groups there
};
