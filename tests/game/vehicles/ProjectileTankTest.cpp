#include <tuple>

#include "engine/device/Preferences.h"
#include "engine/drawing/scene/MeshRenderer.h"
#include "engine/sound/AudioSource.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/time/RoutineHelper.h"
#include "game/vehicles/gear/Skidmarks.h"
#include "game/vehicles/sound/SoundControllerTankYS.h"
#include "game/vehicles/tanks/TankControllerYS.h"
#include "tests/game/vehicles/Battlefield.h"

namespace {
// A tank that the test drives. It always counts as standing on the ground: these tests are built as Drovane, whose wheels don't feel it.
struct DrivenTankYS : TankControllerYS {
    float throttle = 0, steering = 0;

    float YAxisControl() override { return throttle; }
    float XAxisControl() override { return steering; }
    bool CheckIsOnGround() override { return true; }
};
SCENE_CLASS(DrivenTankYS, TankControllerYS)

// A tank's sounds, which are heard as if it were the player's.
struct HeardTankYS : SoundControllerTankYS {
    bool IsAudible() const override { return true; }
};
SCENE_CLASS(HeardTankYS, SoundControllerTankYS)

constexpr const char* tankText = R"(
Plain : Tank + DrivenTankYS idleSound=engine_light accelerationSound=drive_off trackSound=drive_ahead reverseSound=drive_back
    + HeardTankYS + VehicleEffectsControllerYS fireEffect=Flames smokeEffect=Fumes
    Body : BoxCollider size=2.5,0.8,4.4 centre=0,1,0
        Turret at=0,1.2,0
            ShotPoint
            CannonEnd at=0,0,2.5
    Suspension
        TrackLeft at=-1,0,0 scale=0.5,0.8,2.3
        TrackRight at=1,0,0 scale=0.5,0.8,2.3
    Damage : DamageEffects
    Wreck active=no : CrashTransformVehicle turret=Turret
        Turret
)";

struct ProjectileTank : Battlefield {
    Ref<DrivenTankYS> tank = Make<DrivenTankYS>(TemplateFromText("Plain", tankText), /*model=*/1, {0, 0.1f, -20}, /*course=*/0,
                                                Realtime().AllocateSceneViewId());

    ProjectileTank() { tank->MakeRespawn({0, 0.1f, -20}, {}, /*restoreLife=*/true); }
};
}

TEST_F(ProjectileTank, FollowsItsControlsWithInertiaAndTellsItsStates) {
    std::vector<EngineState> told;
    Dispatcher::Subscribe(EventId::EngineStateChanged, &tank->object, [&](const EngineChange& engine) { told.push_back(engine.state); });
    Run(0.2);

    // `reached` is the share of the top speed after these seconds. The throttle follows by 1.5 a second, 0.45 times as fast when it is
    // released, and 5 times as fast back to 0 when it is pulled the other way.
    const struct {
        float throttle, seconds, reached;
    } drive[] = {{1, 0.4f, 0.6f}, {1, 0.4f, 1}, {0, 0.8f, 0.46f}, {0, 0.8f, 0}, {1, 0.8f, 1}, {-1, 0.4f, -0.44f}, {-1, 0.6f, -1}};
    for (const auto& [throttle, seconds, reached] : drive) {
        tank->throttle = throttle;
        Run(seconds);
        EXPECT_NEAR(tank->YAxisAcceleration(), reached, 0.05f);
        EXPECT_NEAR(tank->CurrentSpeed() / tank->MaxSpeed(), reached, 0.08f);
    }
    using enum EngineState;
    EXPECT_EQ(told, (std::vector{Idle, ForwardAcceleration, Movement, ForwardBrake, Idle, ForwardAcceleration, Movement,
                                 BackwardAcceleration, ReverseMovement}));

    tank->steering = 1;
    Run(0.3);
    EXPECT_GT(tank->LocalAngularVelocity().y, 0.1f);
    tank->MakeRespawn({0, 0.1f, -20}, {}, /*restoreLife=*/true);
    EXPECT_EQ(tank->XAxisAcceleration(), 0);
    EXPECT_EQ(tank->YAxisAcceleration(), 0);
}

TEST_F(ProjectileTank, SoundsAsItDrivesAndOnlyIdlesWhenItStands) {
    SceneObject::Create("Routines")->Add<RoutineHelper>();
    const auto plays = [&](const Shared<AudioClip>& clip) {
        return std::ranges::any_of(tank->object.GetBelow<AudioSource>(), [&](auto& one) { return one->clip == clip && one->IsPlaying(); });
    };
    const struct {
        const char* what;
        float throttle, steering, seconds;
        bool idles, rattles, backs;
    } drive[] = {
        {"stands", 0, 0, 0.2f, true, false, false},
        {"drives", 1, 0, 1, false, true, false},
        {"backs", -1, 0, 2, false, false, true},
        {"has stopped", 0, 0, 2, true, false, false},
        {"turns on the spot", 0, 1, 1, true, true, false},
        {"has turned", 0, 0, 2, true, false, false},
        {"taps the steering", 0, 1, 0.05f, true, true, false},
        {"after the tap", 0, 0, 2, true, false, false},
    };
    for (const auto& [what, throttle, steering, seconds, idles, rattles, backs] : drive) {
        tank->throttle = throttle;
        tank->steering = steering;
        Run(seconds);
        EXPECT_EQ(std::tuple(plays(tank->idleSound), plays(tank->trackSound), plays(tank->reverseSound)), std::tuple(idles, rattles, backs))
            << what;
    }
}

TEST_F(ProjectileTank, SmokesAndBurnsByItsArmourUntilItExplodes) {
    const auto shown = [&] {
        return std::pair{tank->object.Child("Damage/Fumes")->Active(), tank->object.Child("Damage/Flames")->Active()};
    };
    const struct {
        int quality, armor;  // of 700; it smokes from a half on and burns from a quarter on, but doesn't burn at quality 1
        bool smokes, burns;
    } cases[] = {{2, 351, false, false}, {2, 350, true, false}, {1, 175, false, false}, {2, 175, true, true}};
    for (const auto& [quality, armor, smokes, burns] : cases) {
        Preferences::SetInt("GraphicsLevel", quality);
        tank->Armor(armor);
        Dispatcher::Send(EventId::TankHealthChanged, HealthChange{tank->data->playerId, armor});
        EXPECT_EQ(shown(), std::pair(smokes, burns)) << armor;
    }
    tank->Explode();
    EXPECT_EQ(shown(), std::pair(false, false));
}

TEST(Skidmarks, JoinSectionsToQuadsAndReuseTheOldest) {
    const auto marks = SceneObject::Create("Marks")->Add<Skidmarks>();
    marks->maxMarks = 4;
    StepFrame(0.1);
    const auto mesh = marks->object.Get<MeshRenderer>()->mesh;
    const auto add = [&](float z, int last) {
        const int index = marks->AddSkidMark({0, 0, z}, Vec3::Up, 1, last);
        StepFrame(0.1);
        return index;
    };

    EXPECT_EQ(add(0, -1), 0);
    EXPECT_EQ(mesh->Bounds().Size(), Vec3{}) << "a strip's first section has no quad";
    EXPECT_EQ(add(1, 0), 1);
    // Each section has four corners. A mark is 0.56 wide and lies 0.02 above the ground.
    EXPECT_TRUE(Near(mesh->Vertices()[4].position, {-0.28f, 0.02f, 0}));
    EXPECT_TRUE(Near(mesh->Vertices()[7].position, {0.28f, 0.02f, 1}));
    EXPECT_EQ(add(1.2f, 1), 1) << "too near";
    EXPECT_EQ(marks->AddSkidMark({0, 0, 2}, Vec3::Up, /*opacity=*/-1, 1), -1);

    int last = 1;
    for (float z : {2, 3, 4, 5}) last = add(z, last);
    EXPECT_EQ(last, 1);
    EXPECT_FLOAT_EQ(mesh->Vertices()[7].position.z, 5);
    Frame::DestroyEverything();
}
