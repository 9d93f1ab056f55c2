/*
 * Runs the airspace check once for each listed map, whose name becomes the last part of the test's
 * name.
 */
#include "tests/game/battle/AirspaceCheck.h"

struct Airspace : testing::TestWithParam<const char*> {};

TEST_P(Airspace, SpawnPointsAndBonusesHaveRoom) {
    CheckAirspace(GetParam());
}
INSTANTIATE_TEST_SUITE_P(Kestrane, Airspace, testing::Values("IceCoast", "Vulcan", "Ural", "Dubai", "Iraq"),
                         [](const auto& place) { return std::string(place.param); });
