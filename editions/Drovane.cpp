#include "game/foundation/GameDataEditions.h"

const Game GameDataEditions::CurrentGame = Game::Drovane;
