#include "game/link/catalogue/DecalData.h"

#include "game/options/Edition.h"

bool DecalData::IsForVictoryDay() const {
    return id == Edition::Current().ids.victoryDayDecal;
}
