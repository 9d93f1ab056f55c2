#include "game/hangar/looks/DecalData.h"

#include "game/options/Edition.h"

bool DecalData::IsForVictoryDay() const {
    return id == Edition::Current().ids.victoryDayDecal;
}
