#include "game/hangar/looks/DecalData.h"

#include "game/options/Game.h"
#include "game/options/GameData.h"

bool DecalData::IsForVictoryDay() const {
    return id == (GameData::IsGame(Game::Quillon) ? VICTORY_DAY_STICKER_ID_QL : VICTORY_DAY_STICKER_ID_DEFAULT);
}
