/*
 * Turns the rows of a player board into items and keeps those on show up to date. Items are stored
 * by player id, so UpdatePlayer and the nickname event change one row in place, without a reload
 * or a new Reposition.
 */
#include "game/social/leaderboards/ScoresPagePlayers.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/Format.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/social/leaderboards/ScoresItemPlayer.h"
#include "game/social/leaderboards/ScoresMenuBehaviourPlayer.h"

SCENE_CLASS(ScoresPagePlayers, ScoresPage)

void ScoresPagePlayers::Init() {
    ScoresPage::Init();
    Dispatcher::Subscribe(EventId::NickNameChanged, this, &ScoresPagePlayers::ChangePlayersNickName);
}

void ScoresPagePlayers::AddItem(const Json& row) {
    const JsonPrefs prefs(row);
    const auto player = Tanks::Models::Player::Create(prefs);
    // Only the world's leaderboard shows flags. On a country's own, all would be the same.
    const std::string country = PlaceKey == "world" ? Lowered(prefs.ValueString("countryCode")) : "";
    const auto item = ScoresItem::Create<ScoresItemPlayer>(*this, scoresItemTemplate);
    item->Init(player, prefs.ValueInt("place"), country, scoresMenuBehaviour.As<ScoresMenuBehaviourPlayer>());
    Store(player.id, item);
}

void ScoresPagePlayers::UpdatePlayer(const Tanks::Models::Player& player) {
    // Players without a row on this page are passed over.
    if (const auto found = PageItems().find(player.id); found != PageItems().end())
        found->second.As<ScoresItemPlayer>()->UpdateData(player);
}

void ScoresPagePlayers::ChangePlayersNickName() {
    // The player's own row exists only if it was among the rows added; otherwise there is nothing
    // to rename.
    if (const auto own = PageItems().find(ProfileInfo::profileId); own != PageItems().end())
        own->second->UpdateNameLabel(ProfileInfo::PlayerName());
}
