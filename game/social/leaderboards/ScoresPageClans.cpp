/*
 * Fills a page with clans and, for players without a clan whose level is high enough, ends it with
 * a row for founding one. That row is no entry of the board: it stays out of PageItems and is
 * rebuilt by each Reposition.
 */
#include "game/social/leaderboards/ScoresPageClans.h"

#include "game/link/profile/GameDataProfile.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/social/leaderboards/ScoresController.h"
#include "game/social/leaderboards/ScoresItemClan.h"
#include "game/social/leaderboards/ScoresMenuBehaviourClan.h"

void ScoresPageClans::AddItem(const Json& row) {
    const auto clan = Tanks::Models::Clan::Create(JsonPrefs(row));
    const auto item = ScoresItem::Create<ScoresItemClan>(*this, scoresItemTemplate);
    item->Init(clan, clan.place, scoresMenuBehaviour.As<ScoresMenuBehaviourClan>());
    Store(clan.id, item);
}

Ref<ScoresItem> ScoresPageClans::Reposition() {
    // This comes first, because PlaceBelowRows continues from the content length measured here.
    const auto own = ScoresPage::Reposition();
    if (createClanItem) std::exchange(createClanItem, {})->object.Destroy();
    // Clans are founded on the account's web pages, which are available from that level on.
    if (!ProfileInfo::Clan() && ProfileInfo::Level() >= GameData::accountManagementMinLevel) {
        createClanItem = ScoresItem::Create<ScoresItem>(*this, ScoresController::Instance->createClanItemTemplate);
        PlaceBelowRows(&createClanItem->object);
    }
    return own;
}
