#include "tests/game/battle/AirspaceCheck.h"

TEST(Asteroids, SpawnPointsAndBonusesHaveRoom) {
    CheckAirspace("Asteroids");
}
