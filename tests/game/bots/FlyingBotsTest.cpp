#include "game/bots/brain/BotSettings.h"
#include "game/bots/flying/AircraftBotController.h"
#include "tests/game/vehicles/Battlefield.h"

namespace {
// A warplane's bot high above the hills. The test sets its goals.
struct FlyingBot : Battlefield {
    static constexpr Vec3 start{0, 500, 0};
    Ref<AircraftBotController> bot;
    Ref<BotAI> brain;

    FlyingBot() {
        // Its own choice of goals, targets and bonuses comes too late to disturb the test.
        Templates::Build("sky",
                         "Settings : BotSettings findingPosDelaysTarget={min=999 max=999} findingTargetDelaysTarget={min=999 max=999}\n"
                         "    seekingBonusDelays={min=999 max=999}");
        const auto find = Templates::find;
        Templates::find = [find](const std::string& name) -> std::optional<Templates::Source> {
            if (name != "Plane") return find(name);
            return Templates::Source{
                name,
                "Plane : RigidBody weightless=yes inertiaSize=8,3,8 fastestFall=1000 fastestSpin=1 sweptRadius=1.2\n"
                "    + NetworkView + AircraftAnimationController\n"
                "    + AircraftBotController animationController=. shipTransform=Body minSpeed=55 acceleration=30 spinDamping=1.5\n"
                "    Body : BoxCollider size=11,3,9\n"
                "    ShotPoint\n"};
        };
        bot = Make<AircraftBotController>(Templates::Load("Plane"), /*model=*/1, start, /*course=*/0, Realtime().AllocateSceneViewId());
        bot->data->speed = 210;
        brain = bot->BotAI();
        Run(1);  // until its brain has started
    }

    void Begin(Vec3 way) {
        bot->MakeRespawn(start, {}, /*restoreLife=*/true);
        brain->PositionToMove = start + way;
    }
};
}

TEST_F(FlyingBot, SteersForItsGoalAndSettlesOnIt) {
    struct Case {
        Vec3 way;              // from the plane to its goal
        float x, y, throttle;  // how it steers there: half the goal's direction, right and down; full throttle from 1000 m on
    };
    for (const auto& [way, x, y, throttle] :
         {Case{{0, 0, 500}, 0, 0, 0.5}, {{0, 3000, 0}, 0, -0.5, 1}, {{3000, 0, 0}, 0.5, 0, 1}, {{1800, 0, -2400}, 0.3, 0, 1}}) {
        Begin(way);
        BattleFrame();
        EXPECT_NEAR(bot->XAxisControl(), x, 0.01);
        EXPECT_NEAR(bot->YAxisControl(), y, 0.01);
        EXPECT_NEAR(bot->ThrottleLevelInputAxis(), throttle, 0.01);
    }
    Run(9);
    Run(3, [&] { EXPECT_LT(Angle(bot->object.Rotation().Forward(), brain->PositionToMove - bot->object.Position()), 3); });
    EXPECT_EQ(bot->CurrentSpeed(), bot->MaxSpeed());
}

TEST_F(FlyingBot, ClimbsOverASlopeThatItSeesInTime) {
    Box("Terrain", start + Vec3{0, 0, 400}, {2000, 2, 400}, Quat::Euler(-45, 0, 0));
    Begin({0, 0, 3000});
    Run(12, [&] { ASSERT_TRUE(Physics::InSphere(bot->object.Position(), 6, Layers::Mask({"Terrain"})).empty()); });
    EXPECT_GT(bot->object.Position().z, 550);  // beyond the slope
}

TEST_F(FlyingBot, GetsFreeOfAWallThatItMeetsHeadOn) {
    Box("Terrain", start + Vec3{0, 0, 60}, {2000, 2000, 100});
    Begin({0, 0, 3000});
    Run(4, [&] { ASSERT_LT(bot->object.Position().z, 10); });
    EXPECT_GT(Distance(bot->object.Position(), start), 100);
}

// The last master left while this player was still joining the room, so the bot now belongs to this player.
TEST_F(FlyingBot, FliesOnForANewMasterWhoseVehicleHasNotComeYet) {
    BattleController::MyVehicle()->object.Destroy();
    Run(0.1);
    Dispatcher::Send(EventId::NowImMaster, EventInfo_B(/*hasMadeRoom=*/false));
    Run(2);
    BattleController::SetMainVehicle(Make<TankControllerDV>(/*model=*/2, {150, 0.1f, 150}, /*course=*/0, Realtime().AllocateViewId()));
    brain = bot->BotAI();  // each new master gives the bot a new one
    Begin({3000, 0, 0});
    Run(0.1);
    EXPECT_GT(bot->XAxisControl(), 0.4f);
}
