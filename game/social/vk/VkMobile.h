/*
 * Declares the VK service, whose id, avatar and login proof come from `me`. That is empty until a
 * login has loaded the player, and again after Logout. BeforeFirstFrame connects the service to
 * the SDK's events, and StartInit runs Init, which awaits the loading routines in turn.
 */
#pragma once

#include "game/social/networks/NetworkService.h"
#include "game/social/vk/VkUser.h"

// VK on a phone. It reports a login once it knows the player, their friends and the game's communities.
class VkMobile : public NetworkService {
public:
    VkMobile() : NetworkService(SocialPlatform::Vkontakte, SocialCurrency::Vote) {}

    static const std::vector<Vkontakte::VkUser>& FriendsToInvite() { return friends_to_invite; }

    bool IsLoggedIn() const override;
    bool IsInitialized() const override;
    void Login() override;
    void Logout() override;
    std::string Uid() const override { return me ? me->Id : ""; }
    std::string AvatarUrl() const override { return me ? me->AvatarUrl : ""; }
    AuthParams GetAuthParams() const override;

    void InviteFriend() override;
    void PostNewLevelToWall() override;
    void PostAchievement(AchievementsIds::Id achievement, const std::string& text) override;
    void Post(const std::string& text, const Image& picture) override;

    void UpdateSocialActivity() override;
    void JoinGroup(const std::string& groupId) override { Run(Join(groupId)); }

    void BeforeFirstFrame() override;

private:
    void StartInit();
    Routine Init();
    Routine LoadMyInfo();
    Routine GetFriendsAppUsers();
    Routine GetFriendForInviteList();
    Routine GetGroupsInfo();
    Routine ReportMembership();
    Routine Join(std::string groupId);

    // Static, so FriendsToInvite works without a VkMobile at hand. It returns a reference, so a
    // caller that keeps it sees the list change at the next login.
    static std::vector<Vkontakte::VkUser> friends_to_invite;
    std::optional<Vkontakte::VkUser> me;
    // The current run of Init, kept so that StartInit and Logout can stop it.
    Routine loggingIn;
};
