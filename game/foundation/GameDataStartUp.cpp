#include "game/foundation/GameData.h"

void GameData::StartInit() {}
