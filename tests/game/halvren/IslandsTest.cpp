#include "tests/game/battle/AirspaceCheck.h"

TEST(Islands, SpawnPointsAndBonusesHaveRoom) {
    CheckAirspace("Islands");
}
