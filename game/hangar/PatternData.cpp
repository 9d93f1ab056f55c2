#include "game/hangar/PatternData.h"

#include "game/foundation/GameData.h"

bool PatternData::IsForHalloween() const {
    return GameData::IsGame(Game::Nortage) && id == HALOWEEN_CAMO_ID_NG;
}
