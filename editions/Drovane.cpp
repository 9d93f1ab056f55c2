#include "game/foundation/options/Game.h"
#include "game/foundation/options/GameDataEditions.h"

const Game GameDataEditions::CurrentGame = Game::Drovane;
