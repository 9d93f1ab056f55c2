/*
 * Default answers for when no game service is there: each request completes a frame later without
 * success.
 */
#include "engine/platform/GameService.h"

template <class T>
static Task<T> NotAvailable() {
    co_await NextFrame;  // like a real service, it never answers within the call
    // This is false for a bool and an empty list for achievements.
    co_return T{};
}

Task<bool> GameService::SignIn(Asker) {
    return NotAvailable<bool>();
}

Task<bool> GameService::ReportScore(long long, std::string) {
    return NotAvailable<bool>();
}

Task<std::vector<GameService::Achievement>> GameService::LoadAchievements() {
    return NotAvailable<std::vector<Achievement>>();
}

Task<bool> GameService::ReportProgress(std::string, double) {
    return NotAvailable<bool>();
}
