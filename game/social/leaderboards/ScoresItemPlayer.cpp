/*
 * Fills a player's row and opens the player menu on a tap. Init stores the player first, since
 * comparing its id with the profile's decides the label colours, the state and whether an avatar
 * is loaded. UpdateData can later refresh the state and the avatar without touching the labels.
 */
#include "game/social/leaderboards/ScoresItemPlayer.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/avatars/Avatar.h"
#include "game/gui/avatars/PlayerStateVisualizer.h"
#include "game/gui/pictures/CountryFlags.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/options/Edition.h"
#include "game/options/Game.h"
#include "game/social/leaderboards/ScoresMenuBehaviourPlayer.h"
#include "game/social/networks/SocialSettings.h"

SCENE_CLASS(ScoresItemPlayer, ScoresItem, sprFlag, avatar, playerStateVisualizer)

void ScoresItemPlayer::Init(const Tanks::Models::Player& shown, int place, const std::string& countryCode,
                            Ref<ScoresMenuBehaviourPlayer> menu) {
    player = shown;
    scoresMenuBehaviourPlayer = menu;
    if (deltaParent) deltaParent->Active(false);  // the number of places gained, shown only while the row climbs
    ShowState();
    Place(place);
    Score(shown.score);
    CountryCode(countryCode);
    // Must follow Place, which calls UpdateNameLabel with the name stored so far, empty on a new
    // row, and so overwrites player.nickName. That is why the name comes from shown and not from
    // player.
    UpdateNameLabel(shown.nickName);
    if (IsHighlightedItem() && Edition::Current().looks.isOwnScoreWhite) nameLabel->colour = scoreLabel->colour = Colour{1, 1, 1, 1};
    ShowAvatar(shown);
}

void ScoresItemPlayer::UpdateData(const Tanks::Models::Player& newer) {
    // ShowState reads the stored player, so these fields are copied before it runs.
    player.lastActivityTimestamp = newer.lastActivityTimestamp;
    player.social = newer.social;
    player.isVip = newer.isVip;
    ShowState();
    ShowAvatar(newer);
}

bool ScoresItemPlayer::IsHighlightedItem() const {
    return player.id == ProfileInfo::profileId;
}

void ScoresItemPlayer::UpdateNameLabel(const std::string& name) {
    // Keeps the name that the context menu receives in step with the label.
    player.nickName = name;
    ScoresItem::UpdateNameLabel(name);
}

void ScoresItemPlayer::CountryCode(const std::string& code) {
    sprFlag->object.Active(!code.empty());
    if (!code.empty()) CountryFlags::Show(*sprFlag, code);
}

void ScoresItemPlayer::ShowState() {
    using enum PlayerVisualState;
    if (!playerStateVisualizer) return;
    // For other players the VIP status comes from the row's data; the player's own is read from
    // the profile at each call.
    if (!IsHighlightedItem()) return playerStateVisualizer->SetState(player.isVip ? Vip : None);

    playerStateVisualizer->SetState(ProfileInfo::IsPlayerVIP() ? Self | Vip : Self);
    // Init, UpdateData and the event itself all lead here, so the flag keeps the row from
    // subscribing more than once.
    if (!std::exchange(isSubscribed, true)) Dispatcher::Subscribe(EventId::VipStatusUpdated, this, &ScoresItemPlayer::ShowState);
}

void ScoresItemPlayer::ShowAvatar(const Tanks::Models::Player& of) {
    if (IsHighlightedItem() && !SocialSettings::IsLoggedIn()) return;  // without a social network the player has no picture
    avatar->Init(of);
    avatar->DownloadAvatar();
}

void ScoresItemPlayer::OnClick() {
    if (scoresMenuBehaviourPlayer) scoresMenuBehaviourPlayer->ShowContextMenu(UiItem(), Layout(), player);
}
