#include "game/gui/avatars/Avatar.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/avatars/PlayerStateVisualizer.h"
#include "game/gui/avatars/Registry.h"
#include "game/link/profile/ProfileOperations.h"

SCENE_CLASS(Avatar, Component, unknownAvatarSprite, avatarTexture, playerStateVisualizer)

using namespace SocialNetworks::Avatars;

// An avatar that was hidden at first may already have its picture when it wakes. That picture must stay visible.
void Avatar::WhenWoken() {
    if (!avatarRec) avatarTexture->object.Active(false);
}

void Avatar::Init(const Tanks::Models::Player& shown) {
    player = shown;
    avatarRec = nullptr;
    Show();
    ShowState();
}

void Avatar::DownloadAvatar() {
    if (player && player->social) Registry::Instance()->GetAvatar(player->social->platform, player->social->uid, {this, &Avatar::OnAvatar});
}

void Avatar::OnAvatar(bool success, const Shared<AvatarRecord>& record) {
    // A list's row may show another player by now.
    if (!success || !player->social || player->social->platform != record->Platform || player->social->uid != record->Uid) return;
    avatarRec = record;
    record->ShowOn(*avatarTexture);
    Show();
}

void Avatar::Show() {
    avatarTexture->object.Active(bool(avatarRec));
    if (unknownAvatarSprite) unknownAvatarSprite->object.Active(!avatarRec);
}

void Avatar::Hide() {
    avatarTexture->object.Active(false);
    if (unknownAvatarSprite) unknownAvatarSprite->object.Active(false);
}

void Avatar::ShowState() {
    using enum PlayerVisualState;
    if (!player || !playerStateVisualizer) return;

    const bool isOwn = player->id == ProfileInfo::profileId;
    if (isOwn && !std::exchange(isSubscribed, true)) Dispatcher::Subscribe(EventId::VipStatusUpdated, this, &Avatar::ShowState);

    PlayerVisualState state = None;
    if (isOwn ? ProfileInfo::IsPlayerVIP() : player->isVip) state = state | Vip;
    // 0 means unknown, so the player is marked neither as online nor as offline.
    if (isOwn || player->lastActivityTimestamp != 0) state = state | (isOwn || player->IsOnline() ? Online : Offline);
    playerStateVisualizer->SetState(state);
}
