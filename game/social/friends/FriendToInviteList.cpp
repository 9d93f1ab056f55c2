#include "game/social/friends/FriendToInviteList.h"

#include "engine/data/SceneClass.h"
#include "engine/widgets/ScrollableArea.h"
#include "game/social/friends/FriendToInvite.h"

SCENE_CLASS(FriendToInviteList, Component, FriendTemplate, ScrollableArea, startOffset, gap)

Ref<FriendToInvite> FriendToInviteList::Create() {
    return list.emplace_back(FriendTemplate->Copy(&object)->Get<FriendToInvite>());
}

void FriendToInviteList::Reposition() {
    float depth = startOffset;
    for (const auto& row : list) {
        row->object.pose.position = {0, -depth, 0};
        depth += row->Height() + gap;
    }
    ScrollableArea->ContentLength(depth);
}

void FriendToInviteList::Clear() {
    for (const auto& row : std::exchange(list, {})) row->object.Destroy();
}
