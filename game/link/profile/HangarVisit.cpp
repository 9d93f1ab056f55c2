#include "game/link/profile/HangarVisit.h"

#include "game/link/profile/GameDataProfile.h"
#include "game/link/profile/ProfileOperations.h"

void HangarVisit::RefuelByTime(double seconds) {
    if (GameData::refuellingTime <= 0 || seconds <= 0) return;  // no refuelling by itself, or the last visit is ahead of this clock
    ProfileInfo::Fuel(ProfileInfo::Fuel() + seconds / GameData::refuellingTime);
}
