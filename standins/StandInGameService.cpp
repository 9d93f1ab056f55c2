/*
 * Plays a game service for one player, whose answer, id, best score and achievements are loaded in
 * the constructor and written back by Save. SignIn has to succeed first in each run: until then
 * scores, progress and events are refused or dropped, and the list of achievements is empty.
 * Accepted reports go to the collector, and those that change the player's state are saved as
 * well. The two screens are drawn from the same state.
 */
#include "standins/StandInGameService.h"

#include <algorithm>
#include <ctime>

#include "engine/device/Device.h"
#include "engine/device/Log.h"
#include "standins/Collector.h"
#include "standins/ConsentSheet.h"
#include "standins/GameServiceScreen.h"

using StandIns::Json;

static constexpr const char *stateFile = "game-service", *host = "gameService";

StandInGameService::StandInGameService() {
    const Json state = StandIns::Recall(stateFile);
    // A value of the wrong type throws before it is assigned. With a bad "score", the agreement
    // and the player's id are kept, while the score stays 0 and no achievement is unlocked.
    try {
        if (state.contains("agreed")) hasAgreed = state["agreed"].get<bool>();
        playerId = state.value("player", "");
        bestScore = state.value("score", 0LL);
        unlocked = state.value("unlocked", unlocked);
    } catch (const Json::exception& error) {
        Log::Warning(std::string("The stand-in for the game service has forgotten its player: ") + error.what());
    }
}

bool StandInGameService::Save() const {
    Json state = {{"player", playerId}, {"score", bestScore}, {"unlocked", unlocked}};
    // An unanswered question is left out of the file, so that the next run finds hasAgreed empty
    // and not false.
    if (hasAgreed) state["agreed"] = *hasAgreed;
    return StandIns::Remember(stateFile, state);
}

// ---- Signing in

std::optional<std::string> StandInGameService::SignedInPlayer() const {
    return isSignedIn ? std::optional(playerId) : std::nullopt;
}

Task<bool> StandInGameService::SignIn(Asker asker) {
    // Calls made while a question is open share its task, so the player sees one sheet. The asker
    // of such a later call has no effect.
    if (!signingIn.Running()) signingIn = AskPlayer(asker);
    return signingIn;
}

Task<bool> StandInGameService::AskPlayer(Asker asker) {
    // An empty hasAgreed doesn't equal false, so a new player hasn't declined. After a no or a
    // failure, only a request by the player asks again. A failure isn't saved, so it holds back
    // the game's own attempts just for this run.
    const bool hasDeclined = hasAgreed == false || hasFailed;
    if (hasAgreed != true && (asker == Asker::Player || !hasDeclined)) {
        const Consent consent = co_await ConsentSheet::Ask(
            {.serviceKey = "standInGameService", .questionKey = "standInSignIn", .subject = {}, .icon = "icoTrophy"});
        hasFailed = consent == Consent::Fail;
        if (!hasFailed) {
            hasAgreed = consent == Consent::Accept;
            Save();
        }
    }
    co_await NextFrame;
    if (hasAgreed != true) co_return false;
    if (playerId.empty()) {
        playerId = StandIns::RandomId();
        Save();
    }
    Collector::Report(host, "signIn");
    co_return isSignedIn = true;
}

// ---- What the game reports

Task<bool> StandInGameService::ReportScore(long long score, std::string leaderboardId) {
    co_await NextFrame;
    if (!isSignedIn) co_return false;
    Collector::Report(host, "score", {{"score", score}, {"leaderboard", leaderboardId}});
    // The collector has received the score already. With a best of 500, a report of 400 succeeds
    // without writing anything.
    if (score <= bestScore) co_return true;
    bestScore = score;
    co_return Save();
}

Task<std::vector<GameService::Achievement>> StandInGameService::LoadAchievements() {
    co_await NextFrame;
    std::vector<Achievement> list;
    if (!isSignedIn) co_return list;
    for (const auto& [name, id] : GameServiceScreen::AchievementsOfEdition()) {
        const auto found = unlocked.find(id);
        list.push_back(found == unlocked.end()
                           ? Achievement{id}
                           : Achievement{id, /*completed=*/true, /*percentCompleted=*/100, /*lastReportedDate=*/found->second});
    }
    co_return list;
}

Task<bool> StandInGameService::ReportProgress(std::string achievementId, double percent) {
    co_await NextFrame;
    if (!isSignedIn || achievementId.empty()) co_return false;
    // Progress below 100 is accepted but not kept. For an unlocked id emplace inserts nothing, so
    // the first time of unlocking stays and the collector isn't told twice.
    if (percent < 100 || !unlocked.emplace(achievementId, std::time(nullptr)).second) co_return true;
    Collector::Report(host, "unlocked", {{"id", achievementId}});
    co_return Save();
}

void StandInGameService::IncrementEvent(const std::string& eventId, unsigned steps) {
    if (isSignedIn) Collector::Report(host, "event", {{"id", eventId}, {"steps", static_cast<long long>(steps)}});
}

// ---- Its screens

void StandInGameService::ShowLeaderboard() {
    GameServiceScreen::Show(
        "standInLeaderboard",
        {{StandIns::Text("standInYou"), StandIns::Text("standInScore", {Device::CurrentCulture().Number(bestScore)}), /*isEarned=*/true}});
}

void StandInGameService::ShowAchievements() {
    std::vector<GameServiceScreen::Row> rows;
    for (const auto& [name, id] : GameServiceScreen::AchievementsOfEdition())
        rows.push_back(GameServiceScreen::RowOfAchievement(name, unlocked.contains(id)));
    // Earned rows move to the top, and both groups keep their order: A, B (earned), C, D (earned)
    // becomes B, D, A, C.
    std::ranges::stable_partition(rows, &GameServiceScreen::Row::isEarned);
    GameServiceScreen::Show("standInAchievements", rows);
}
