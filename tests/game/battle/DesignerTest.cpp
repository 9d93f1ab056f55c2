#include <gtest/gtest.h>

#include "game/vehicles/tanks/TankController.h"
#include "harness/Driver.h"
#include "tools/DesignerVerbs.h"

TEST(Designer, SetsAValueInTheBattleAndHearsOfMistakes) {
    const Driver driver("Battle_SciFiArena");
    const auto set = DesignerVerbs()["set"].objection;
    EXPECT_EQ(set({"TankController", "weight=4"}), "");
    EXPECT_TRUE(driver.log.Has(Log::Level::Error, "has no field 'weight'"));
    set({"TankController", "acceleration=4"});
    EXPECT_EQ(driver.vehicle.As<TankController>()->acceleration, 4);
}
