#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/objects/Coroutine.h"
#include "engine/platform/PlatformService.h"

// The phone's own service for games, where players sign in and collect achievements. Ids are those of the service's console.
class GameService : public PlatformService<GameService> {
public:
    enum class Asker { Game, Player };  // a player who has declined is asked again only at their own request

    struct Achievement {
        std::string id;
        bool completed = false;
        double percentCompleted = 0;
        long long lastReportedDate = 0;  // Unix time in seconds
    };

    virtual bool HasLocalUser() const { return false; }                       // whether anybody could sign in on this device
    virtual std::optional<std::string> SignedInPlayer() const { return {}; }  // the player's id there
    virtual void Activate() {}                                                // with its default configuration, before signing in
    virtual Task<bool> SignIn(Asker asker);

    virtual Task<bool> ReportScore(long long score, std::string leaderboardId);
    virtual Task<std::vector<Achievement>> LoadAchievements();
    virtual Task<bool> ReportProgress(std::string achievementId, double percent);
    virtual void IncrementEvent(const std::string& eventId, unsigned steps) {}

    virtual void ShowLeaderboard() {}
    virtual void ShowAchievements() {}
};
