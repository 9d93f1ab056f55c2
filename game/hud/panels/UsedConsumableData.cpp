#include "game/hud/panels/UsedConsumableData.h"
#include "game/battle/course/GameDataBattle.h"

#include "engine/objects/Now.h"

bool UsedConsumableData::IsLive() const {
    return Now::realTime < showingTime + GameData::tankIndicatorUsedConsumableShowingTime;
}
