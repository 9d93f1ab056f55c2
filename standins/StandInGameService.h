#pragma once

#include <map>

#include "engine/platform/GameService.h"
#include "standins/StandIns.h"

// A game service with a single player, who is kept in the data folder. It asks only once whether the player wants to sign in. It also
// remembers a no, because the game tries again at every change of money.
class StandInGameService : public GameService {
public:
    StandInGameService();

    bool HasLocalUser() const override { return true; }
    std::optional<std::string> SignedInPlayer() const override;
    Task<bool> SignIn(Asker asker) override;

    Task<bool> ReportScore(long long score, std::string leaderboardId) override;
    Task<std::vector<Achievement>> LoadAchievements() override;
    Task<bool> ReportProgress(std::string achievementId, double percent) override;
    void IncrementEvent(const std::string& eventId, unsigned steps) override;

    void ShowLeaderboard() override;
    void ShowAchievements() override;

private:
    Task<bool> AskPlayer(Asker asker);
    bool Save() const;

    std::optional<bool> hasAgreed;  // to sign in; none until the player has answered
    std::string playerId;
    long long bestScore = 0;
    std::map<std::string, long long> unlocked;  // time of unlocking, by id

    bool isSignedIn = false, hasFailed = false;  // in this run; the player's answer can make it fail
    Task<bool> signingIn;
};
