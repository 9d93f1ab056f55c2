#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"

const Game GameData::CurrentGame = Game::Orvalis;
