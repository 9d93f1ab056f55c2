#include "game/progress/wheel/WheelRecord.h"

#include "game/link/profile/ProfileInfo.h"
#include "game/options/GameDataClock.h"
#include "game/progress/rewards/GameDataRewards.h"

int WheelRecord::AttemptsLeft() {
    return ProfileInfo::roulettParams["attempts"];
}

int WheelRecord::Sector() {
    return ProfileInfo::roulettParams["sector"];
}

// Both stamps count seconds from 1971.
long long WheelRecord::TimeToNextAttempt() {
    return ProfileInfo::roulettParams["timeout"] - static_cast<long long>(GameData::CurrentTimeStamp());
}

int WheelRecord::CurAttempt() {
    const int all = std::max(GameData::roulettAttemptsCount, 0);
    return std::clamp(all - AttemptsLeft() + 1, 0, all);
}
