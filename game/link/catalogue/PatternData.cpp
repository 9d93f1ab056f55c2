#include "game/link/catalogue/PatternData.h"

#include "game/options/Edition.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"

bool PatternData::IsForHalloween() const {
    return id == Edition::Current().ids.halloweenCamouflage;
}
