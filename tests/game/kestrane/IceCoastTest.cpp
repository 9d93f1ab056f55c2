/*
 * Runs the airspace check for IceCoast as a plain test.
 */
#include "tests/game/battle/AirspaceCheck.h"

TEST(IceCoast, SpawnPointsAndBonusesHaveRoom) {
    CheckAirspace("IceCoast");
}
