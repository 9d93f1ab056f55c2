#include "game/hangar/looks/PatternData.h"

#include "game/foundation/options/Game.h"
#include "game/foundation/options/GameData.h"

bool PatternData::IsForHalloween() const {
    return GameData::IsGame(Game::Nortage) && id == HALOWEEN_CAMO_ID_NG;
}
