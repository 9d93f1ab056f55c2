#include "game/link/catalogue/DecalData.h"

#include "game/options/Edition.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"

bool DecalData::IsForVictoryDay() const {
    return id == Edition::Current().ids.victoryDayDecal;
}
