// Whoever changes a map runs a finer grid by hand:
//     GRID=8 build/bin/game_world_tests --gtest_filter='*Traps*Canyon'
#include "engine/navigation/NavigationSurface.h"
#include "engine/objects/Scenes.h"
#include "tests/game/vehicles/Battlefield.h"
#include "tests/game/world/GroundPlaces.h"
#include "tests/game/world/TrapSearch.h"

namespace {
struct Traps : Battlefield, testing::WithParamInterface<std::string> {};
}

TEST_P(Traps, NoSpotHoldsOrOverturnsATank) {
    Scenes::Find("Ground")->Destroy();
    const auto place = Templates::Build("place", "Level : " + GetParam()).at(0);
    Run(0.1);
    ASSERT_TRUE(NavigationSurface::Instance->Mesh());
    TrapSearch{BattleController::MyVehicle()}.Search(place);
    for (const auto& line : log.Lines()) EXPECT_NE(line.level, Log::Level::Error) << line.text;
}

INSTANTIATE_TEST_SUITE_P(Places, Traps, testing::ValuesIn(GroundPlaces()), [](const auto& info) { return info.param; });
