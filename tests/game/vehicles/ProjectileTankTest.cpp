#include "engine/device/Preferences.h"
#include "engine/drawing/MeshRenderer.h"
#include "game/vehicles/gear/Skidmarks.h"
#include "game/vehicles/tanks/TankControllerYS.h"
#include "tests/game/vehicles/Battlefield.h"

namespace {
// Wheels feel nothing in the edition that the tests are linked as.
struct DrivenTankYS : TankControllerYS {
    float throttle = 0, steering = 0;

    float YAxisControl() override { return throttle; }
    float XAxisControl() override { return steering; }
    bool CheckIsOnGround() override { return true; }
};
SCENE_CLASS(DrivenTankYS, TankControllerYS)

constexpr const char* tankText = R"(
Plain : Tank + DrivenTankYS + VehicleEffectsControllerYS fireEffect=Flames smokeEffect=Fumes
    Body : BoxCollider size=2.5,0.8,4.4 centre=0,1,0
        Turret at=0,1.2,0
            ShotPoint
            CannonEnd at=0,0,2.5
    Suspension
        TrackLeft at=-1,0,0 scale=0.5,0.8,2.3
        TrackRight at=1,0,0 scale=0.5,0.8,2.3
    Damage : DamageEffects
)";

struct ProjectileTank : Battlefield {
    Ref<DrivenTankYS> tank =
        Make<DrivenTankYS>(TemplateFromText("Plain", tankText), 1, {0, 0.1f, -20}, 0, Realtime().AllocateSceneViewId());

    ProjectileTank() { tank->MakeRespawn({0, 0.1f, -20}, {}, true); }
};
}

TEST_F(ProjectileTank, FollowsItsControlsWithInertiaAndTellsItsStates) {
    std::vector<EngineState> told;
    Dispatcher::Subscribe(EventId::EngineStateChanged, {&tank->object, [&](EventId, EventInfo* info) {
                                                            told.push_back(static_cast<EngineState>(info->As<EventInfo_II>()->int2));
                                                        }});
    Run(0.2);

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
    tank->MakeRespawn({0, 0.1f, -20}, {}, true);
    EXPECT_EQ(tank->XAxisAcceleration(), 0);
    EXPECT_EQ(tank->YAxisAcceleration(), 0);
}

TEST_F(ProjectileTank, SmokesAndBurnsByItsArmourUntilItExplodes) {
    const auto shown = [&] {
        return std::pair{tank->object.Child("Damage/Fumes")->Active(), tank->object.Child("Damage/Flames")->Active()};
    };
    const struct {
        int quality, armor;  // of 700
        bool smokes, burns;
    } cases[] = {{2, 351, false, false}, {2, 350, true, false}, {1, 175, false, false}, {2, 175, true, true}};
    for (const auto& [quality, armor, smokes, burns] : cases) {
        Preferences::SetInt("GraphicsLevel", quality);
        tank->Armor(armor);
        Dispatcher::Send(EventId::TankHealthChanged, EventInfo_II(tank->data->playerId, armor));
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
    EXPECT_TRUE(Near(mesh->Vertices()[4].position, {-0.28f, 0.02f, 0}));
    EXPECT_TRUE(Near(mesh->Vertices()[7].position, {0.28f, 0.02f, 1}));
    EXPECT_EQ(add(1.2f, 1), 1) << "too near";
    EXPECT_EQ(marks->AddSkidMark({0, 0, 2}, Vec3::Up, -1, 1), -1);

    int last = 1;
    for (float z : {2, 3, 4, 5}) last = add(z, last);
    EXPECT_EQ(last, 1);
    EXPECT_FLOAT_EQ(mesh->Vertices()[7].position.z, 5);
    Frame::DestroyEverything();
}
