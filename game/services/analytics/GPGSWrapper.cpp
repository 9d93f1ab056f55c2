#include "game/services/analytics/GPGSWrapper.h"

#include <cstdlib>

#include "engine/platform/GameService.h"
#include "game/foundation/tools/DT.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/progress/achievements/Achievments.h"
#include "game/services/ServiceSettings.h"

namespace {
using ServiceSettingsKeys::Field;

// The totals as last reported. If one is 0, because it wasn't reported yet or the player has spent everything, the next gain isn't
// reported.
int previousSilver = 0, previousGold = 0;

void ReportChange(int& previous, int total, Field gainingEvent, Field spendingEvent) {
    const long long before = std::exchange(previous, total);
    if (before == 0 || before == total) return;
    const auto& settings = ServiceSettings::Services;
    const auto* service = settings ? settings->Find(ServiceSettingsKeys::Service::GooglePlayGames) : nullptr;
    const std::string eventId = service ? service->Value(total < before ? spendingEvent : gainingEvent) : "";
    GameService::Current().IncrementEvent(eventId, unsigned(std::abs(total - before)));
}

void Report(int silver, int gold) {
    ReportChange(previousSilver, silver, Field::GettingSilverEventKey, Field::SpendingSilverEventKey);
    ReportChange(previousGold, gold, Field::GettingGoldEventKey, Field::SpendingGoldEventKey);
}
}

void GPGSWrapper::LogBalanceChange(int silver, int gold) {
    if (GameData::IsGame(otherStores)) return;
    if (GameService::Current().SignedInPlayer()) return Report(silver, gold);
    if (!Achievments::Instance) return;
    Achievments::Instance->AuthenticateIfNeeded([=](bool isSignedIn) {
        if (isSignedIn) return Report(silver, gold);
        DT::LogError("Cant LogBalanceChange silver: {0}, gold: {1} because social authentication failed!", silver, gold);
    });
}
