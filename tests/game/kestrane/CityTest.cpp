#include "game/vehicles/flying/AircraftController.h"
#include "game/world/map/Map.h"
#include "tests/game/battle/FlightTest.h"

// The player alone among towers.
struct City : FlightTest<AircraftController> {
    City() : FlightTest("scnb_ks_dubai") {}
};

// The plane starts at many places and in many directions, slightly up or down.
TEST_F(City, TowersTurnAPlaneAsideAndLeaveItUpright) {
    int turnedAside = 0;
    for (int i = 0; i < 30; ++i) {
        const Quat course = Quat::Euler(i % 5 * 6 - 12, i * 28, 0);
        SCOPED_TRACE(i);
        Put(Map::MapCenterPos() * Vec3{1, 0, 1} + Vec3{(i % 7 - 3) * 60.f, 60, 0}, course);
        ship->minSpeed = ship->MaxSpeed();  // so the plane flies at full speed without any throttle
        float upright = 1, steepest = 0;
        Fly(/*seconds=*/6, [&] {
            upright = std::min(upright, ship->object.Rotation().Up().y);
            steepest = std::max(steepest, std::abs(Nose().y));
        });
        EXPECT_GT(upright, 0.6f);  // it banks, climbs and dives by 53 degrees at most
        EXPECT_LT(steepest, 0.8f);
        turnedAside += Angle(Nose(), course.Forward()) > 10;
    }
    EXPECT_GT(turnedAside, 15) << "at least half of these ways lead to a tower";
}
