#include "game/hud/panels/UsedConsumableData.h"

#include "engine/objects/Now.h"
#include "game/options/GameDataOptions.h"

bool UsedConsumableData::IsLive() const {
    return Now::realTime < showingTime + GameDataOptions::tankIndicatorUsedConsumableShowingTime;
}
