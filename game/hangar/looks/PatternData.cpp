#include "game/hangar/looks/PatternData.h"

#include "game/options/Game.h"
#include "game/options/GameData.h"

bool PatternData::IsForHalloween() const {
    return GameData::IsGame(Game::Nortage) && id == HALOWEEN_CAMO_ID_NG;
}
