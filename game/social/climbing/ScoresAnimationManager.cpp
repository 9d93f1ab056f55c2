#include "game/social/climbing/ScoresAnimationManager.h"

#include "engine/data/SceneClass.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/pages/GUIPager.h"
#include "game/link/profile/Clan.h"
#include "game/link/profile/HangarVisit.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/social/climbing/ScoresAnimationController.h"
#include "game/social/friends/FriendsManager.h"
#include "game/social/friends/FriendsScoresPage.h"
#include "game/social/leaderboards/ScoresController.h"
#include "game/social/leaderboards/ScoresItemClan.h"
#include "game/sound/VoiceEventKey.h"

namespace Bravik::Scores::Animation {

SCENE_CLASS(ScoresAnimationManager, Component, windowsTemplate, windowsAnchorPoint, debug, TestScoresAnimation)

std::optional<std::map<std::pair<std::string, std::string>, LeaderboardItem>> ScoresAnimationManager::oldLeaderboardItemByAreaByTime;
std::optional<LeaderboardItem> ScoresAnimationManager::oldFriendsLeaderboardItem;

// Logs only when `debug` is on. Nothing is wrong then, but errors stand out in the log.
template <class... A>
static void DebugLog(const A&... message) {
    if (ScoresAnimationManager::Dbg()) DT::LogError(message...);
}

static LeaderboardItem Snapshot(const Ref<ScoresItem>& row) {
    const bool isOfClan = bool(row.As<ScoresItemClan>());
    return {row->Place(), row->Score().value_or(0), isOfClan && ProfileInfo::Clan() ? ProfileInfo::Clan()->id : ProfileInfo::profileId};
}

static Ref<ScoresItem> OwnRowAmongFriends() {
    const auto box = ScoresController::Instance;
    return box && box->friendsScores ? box->friendsScores->HighlightedItem() : Ref<ScoresItem>();
}

static void EnqueueWindow(bool addToHistory) {
    const auto voice = ProfileInfo::IsPlayerVIP() ? VoiceEventKey::LeaderBoardWindowVIP : VoiceEventKey::LeaderBoardWindow;
    GUIPager::EnqueuePage("ScoresAnimation", {.AddToHistory = addToHistory, .VoiceEventId = int(voice)});
}

void ScoresAnimationManager::WhenWoken() {
    Instance = this;
    Dispatcher::Subscribe(EventId::ScoresHighlightedItemsReady, this, &ScoresAnimationManager::OnScoresHighlightedItemsReady);
    Dispatcher::Subscribe(EventId::FriendsScoresHighlightedItemsReady, this, &ScoresAnimationManager::OnFriendsScoresHighlightedItemReady);
}

void ScoresAnimationManager::OnScoresHighlightedItemsReady() {
    scoresHighlightedItemsReady = true;
    OnArrival("OnScoresHighlightedItemsReady", SaveOldLeaderboardItemByAreaByTime);
}

void ScoresAnimationManager::OnFriendsScoresHighlightedItemReady() {
    friendsScoresHighlightedItemReady = true;
    OnArrival("OnFriendsScoresHighlightedItemReady", SaveOldFriendsLeaderboardItem);
}

void ScoresAnimationManager::OnArrival(const char* handler, void (*save)()) {
    DebugLog(
        "{0} scoresHighlightedItemsReady: {1}, friendsScoresHighlightedItemReady: {2}, HangarController.FirstEnter: {3}, "
        "safeToSaveOldLeaderboardItems: {4}",
        handler, scoresHighlightedItemsReady, friendsScoresHighlightedItemReady, HangarVisit::FirstEnter(), safeToSaveOldLeaderboardItems);
    // At the first visit since the game started, there are no earlier places to compare with.
    if (HangarVisit::FirstEnter() || safeToSaveOldLeaderboardItems)
        save();
    else
        CheckBothReady();
}

void ScoresAnimationManager::CheckBothReady() {
    if (!scoresHighlightedItemsReady || !friendsScoresHighlightedItemReady || !ScoresController::Instance) return;
    const Deltas deltas = LeaderboardDeltas();
    SaveOldLeaderboardItems();

    if (!ChooseDelta(deltas, ScoresController::ScoresData, FriendsManager::FriendsScoresData)) return;
    safeToSaveOldLeaderboardItems = true;
    // A player who lost the connection for good sees a message about that instead.
    const bool wasCutOff = BattleStatisticsManager::BattleStats()[BattleCounter::ConnectionFailed] == 1;
    if (!wasCutOff) EnqueueWindow(/*addToHistory=*/true);
}

bool ScoresAnimationManager::ChooseDelta(const Deltas& deltas, const Json& scoresData, const Json& friendsScoresData) {
    for (const LeaderboardDelta& delta : GetDeltasToShow(deltas, scoresData, friendsScoresData)) {
        const bool canBeShown = CheckScoresDataForDelta(delta, scoresData, friendsScoresData);
        DebugLog("ScoresAnimationManager.CheckScoresDataForDelta({0}) == {1}", delta.ToString(), canBeShown ? "true" : "false");
        if (!canBeShown) continue;
        deltaToShow = delta;
        return true;
    }
    return false;
}

// The sample data only selects the climb; the window plays it on the real board.
void ScoresAnimationManager::TestScoresAnimation() {
    const Json rows{{{"id", ProfileInfo::profileId}, {"place", 1}}, {{"id", -1}, {"place", 2}}};
    Json boards;
    for (const char* period : {"allTime", "week"})
        for (const char* area : {"world", "country", "region", "clans"}) boards[period][area]["leaderBoard"] = rows;

    ChooseDelta({{"allTime", "world", {50, -500}, {1, 100001}, {}}, {"week", "region", {21, -500}, {21, 100001}, {}}}, boards, rows);
    EnqueueWindow(/*addToHistory=*/false);
}

ScoresAnimationManager::Deltas ScoresAnimationManager::LeaderboardDeltas() {
    if (!oldLeaderboardItemByAreaByTime) return {};
    Deltas deltas;
    // A better place is no climb if others just left the board, or if another player has logged in.
    const auto compare = [&](const std::string& time, const std::string& area, const LeaderboardItem& old, const Ref<ScoresItem>& row) {
        const LeaderboardItem now = row ? Snapshot(row) : old;
        if (now.place < old.place && now.score > old.score && now.ownerId == old.ownerId) deltas.push_back({time, area, old, now, {}});
    };
    for (const auto& [time, areas] : ScoresController::Instance->HighlightedItemByAreaByTime())
        for (const auto& [area, row] : areas)
            if (const auto old = oldLeaderboardItemByAreaByTime->find({time, area}); old != oldLeaderboardItemByAreaByTime->end())
                compare(time, area, old->second, row);
    if (oldFriendsLeaderboardItem) compare("", "friends", *oldFriendsLeaderboardItem, OwnRowAmongFriends());
    return deltas;
}

void ScoresAnimationManager::SaveOldLeaderboardItems() {
    DebugLog("ScoresAnimationManager.SaveOldLeaderboardItems()");
    SaveOldLeaderboardItemByAreaByTime();
    SaveOldFriendsLeaderboardItem();
}

void ScoresAnimationManager::SaveOldLeaderboardItemByAreaByTime() {
    if (!ScoresController::Instance) return;
    auto& saved = oldLeaderboardItemByAreaByTime.emplace();
    for (const auto& [time, areas] : ScoresController::Instance->HighlightedItemByAreaByTime())
        for (const auto& [area, row] : areas)
            if (row) saved[{time, area}] = Snapshot(row);
}

void ScoresAnimationManager::SaveOldFriendsLeaderboardItem() {
    const auto row = OwnRowAmongFriends();
    if (!row) return;
    oldFriendsLeaderboardItem = Snapshot(row);
    DebugLog("oldFriendsLeaderboardItem: {0}", oldFriendsLeaderboardItem->ToString());
}

ScoresAnimationManager::Deltas ScoresAnimationManager::GetDeltasToShow(const Deltas& deltas, const Json& scoresData,
                                                                       const Json& friendsScoresData) {
    // 1. A player who is last in the list has passed nobody on it, so only the numbers roll. Of two equal gains, the later one
    // replaces the earlier.
    std::map<float, LeaderboardDelta, std::greater<>> placeChanges, numbersTransitions;
    for (LeaderboardDelta delta : deltas) {
        const bool isOfClan = delta.area == "clans";
        if (delta.PlaceDelta() < 1 || (isOfClan && !ProfileInfo::Clan())) continue;
        const Json& list = delta.ListIn(scoresData, friendsScoresData);
        const int ownId = isOfClan ? ProfileInfo::Clan()->id : ProfileInfo::profileId;
        const bool isLast = list.empty() || JsonPrefs(list.back()).ValueInt("id") == ownId;
        delta.animation = isLast ? Animation::TransitionNumbers : Animation::ChangePlace;
        (isLast ? numbersTransitions : placeChanges)[float(delta.PlaceDelta()) / float(delta.oldLeaderboardItem.place)] = delta;
    }
    Deltas ordered;
    for (const auto& [name, kind] : {std::pair("placeChangeDeltas", &placeChanges), {"numbersTransitionDeltas", &numbersTransitions}}) {
        for (const auto& [gain, delta] : *kind) {
            DebugLog("GetDeltasToShow.{0}.LeaderboardDelta: {1}, {2}", name, gain, delta.ToString());
            ordered.push_back(delta);
        }
    }

    // 2. The board that the leaderboard box opens with goes to the front.
    if (ScoresController::Instance) {
        const auto page = ScoresController::Instance->GetPreferredScoresPage();
        const auto found = std::ranges::find_if(ordered, [&](const auto& one) { return one.time == page.period && one.area == page.area; });
        if (found != ordered.end()) std::rotate(ordered.begin(), found, found + 1);
    }
    for (const auto& delta : ordered) DebugLog("GetDeltasToShow.deltaToShow: {0}", delta.ToString());
    return ordered;
}

bool ScoresAnimationManager::CheckScoresDataForDelta(const LeaderboardDelta& delta, const Json& scoresData, const Json& friendsScoresData) {
    return delta.animation != Animation::ChangePlace || delta.ListIn(scoresData, friendsScoresData).size() >= 2;
}

void ScoresAnimationManager::Activated() {
    DebugLog("ScoresAnimationManager.Activated()");
    if (!deltaToShow) return DebugLog("Got no deltas :(");
    Init();
    Show();
}

void ScoresAnimationManager::Init() {
    if (!scoresAnimationController) {
        scoresAnimationController = windowsTemplate->Copy(windowsAnchorPoint)->Get<ScoresAnimationController>();
        scoresAnimationController->object.Active(false);
    }
    scoresAnimationController->StopRoutines();
    DebugLog("ScoresAnimationManager.Init() done");
}

void ScoresAnimationManager::Show() {
    DebugLog("ScoresAnimationManager.Show();");
    if (!scoresAnimationController->Init(ScoresController::ScoresData, FriendsManager::FriendsScoresData, *deltaToShow))
        return GUIPager::SetActivePage("MainMenu");
    scoresAnimationController->object.Active(true);
    scoresAnimationController->Show();
}

}
