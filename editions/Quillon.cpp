#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"

const Game GameDataEditions::CurrentGame = Game::Quillon;
