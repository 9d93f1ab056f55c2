#include "game/social/friends/FriendInviteListController.h"

#include "engine/data/SceneClass.h"
#include "game/gui/pages/GUIPager.h"
#include "game/social/friends/FriendToInvite.h"
#include "game/social/friends/FriendToInviteList.h"
#include "game/social/vk/VkMobile.h"

SCENE_CLASS(FriendInviteListController, Component, FriendsToInvite, OnOkClick)

void FriendInviteListController::Fill() {
    FriendsToInvite->Clear();
    for (const auto& user : VkMobile::FriendsToInvite()) FriendsToInvite->Create()->Init(user);
    FriendsToInvite->Reposition();
}

void FriendInviteListController::OnOkClick() {
    FriendsToInvite->Clear();
    GUIPager::Back();
}
