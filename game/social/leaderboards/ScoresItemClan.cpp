/*
 * Fills a clan's row and opens the clan menu on a tap. Init stores the clan before anything else,
 * because IsHighlightedItem compares that copy with the player's clan.
 */
#include "game/social/leaderboards/ScoresItemClan.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/social/clans/ClanEmblems.h"
#include "game/social/clans/ClanStateVisualizer.h"
#include "game/social/leaderboards/ScoresMenuBehaviourClan.h"

SCENE_CLASS(ScoresItemClan, ScoresItem, sprClanImage, clanStateVisualizer)

void ScoresItemClan::Init(const Tanks::Models::Clan& shown, int place, Ref<ScoresMenuBehaviourClan> menu) {
    clan = shown;
    scoresMenuBehaviourClan = menu;
    Place(place);
    Score(clan.score);
    UpdateNameLabel(clan.name);
    UpdateData(clan);
}

// The stored clan isn't replaced, so the highlight and the context menu go on using the one from
// Init.
void ScoresItemClan::UpdateData(const Tanks::Models::Clan& newer) {
    if (clanStateVisualizer) clanStateVisualizer->SetState(IsHighlightedItem() ? ClanVisualState::Self : ClanVisualState::None);
    ClanEmblems::Show(*sprClanImage, newer.image);
}

bool ScoresItemClan::IsHighlightedItem() const {
    return ProfileInfo::Clan() == clan;
}

void ScoresItemClan::OnClick() {
    // Without a menu a tap does nothing.
    if (scoresMenuBehaviourClan) scoresMenuBehaviourClan->ShowContextMenu(UiItem(), Layout(), clan);
}
