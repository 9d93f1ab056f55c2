#include <gtest/gtest.h>

#include "engine/data/Templates.h"
#include "engine/device/Device.h"
#include "engine/device/Log.h"
#include "engine/drawing/scene/Camera.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/BoxCollider.h"
#include "engine/rooms/NetworkPose.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/InstantiationData.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/peers/Peer.h"
#include "game/vehicles/gear/WheelNG.h"
#include "game/vehicles/shells/Shell.h"
#include "game/vehicles/tanks/TankControllerNG.h"
#include "harness/Driver.h"

namespace {
// The player alone on the edition's map, in the car of this id. High above it lies a plain for test drives.
struct ArmouredCar : Driver, testing::TestWithParam<int> {
    static constexpr Vec3 plain{0, 500, 0};

    ArmouredCar() : Driver("scnb_ng_arizona", GetParam()) {
        const auto ground = SceneObject::Create("Plain");
        ground->layer = Layers::Named("Terrain");
        ground->pose.position = plain - Vec3::Up;
        ground->Add<BoxCollider>()->size = {800, 2, 800};
    }

    void Put(Quat rotation = {}, float height = 0.3f) {
        car->MakeRespawn(plain + Vec3::Up * height, rotation, /*restoreLife=*/true);
        Drive({}, 2);
    }
    float Upright() const { return car->object.Rotation().Up().y; }

    Ref<TankControllerNG> car = vehicle.As<TankControllerNG>();
};
}

TEST_P(ArmouredCar, ItsCameraLooksTheSameWayBeforeAWall) {
    Put();
    const Vec3 usual = Camera::Main()->object.Rotation().Forward();
    const auto wall = SceneObject::Create("Wall");
    wall->layer = Layers::Named("Terrain");
    wall->pose.position = plain - Vec3::Forward * 4;  // behind the car, in its camera's way
    wall->Add<BoxCollider>()->size = {20, 20, 1};
    Drive({}, 2);
    EXPECT_LT(Distance(Camera::Main()->object.Rotation().Forward(), usual), 0.02);
}

TEST_P(ArmouredCar, ItDrivesBendsBrakesAndRests) {
    Put();
    Drive({Key::W}, 5);
    EXPECT_NEAR(car->CurrentSpeedRatio(), 1, 0.02);
    EXPECT_NEAR(car->object.Position().x, 0, 0.5);

    // Full lock at full speed, from one side to the other.
    for (Key side : {Key::D, Key::A})
        for (int moment = 0; moment < 10; ++moment) {
            Drive({Key::W, side}, 0.3);
            EXPECT_GT(Upright(), 0.98);
            EXPECT_GT(car->CurrentSpeedRatio(), 0.6) << "it has spun";
        }
    EXPECT_LT(car->rb->Spin().y, -0.6);

    // S first brakes the car, then backs it. Without any key, it rolls to a stop.
    Drive({Key::S}, 0.5);
    EXPECT_TRUE(car->isBrake);
    Drive({Key::S}, 2);
    EXPECT_LT(car->speed, -3);
    Drive({}, 5);
    EXPECT_LT(Drive({}, 5), 0.002);  // metres that it still moved
    EXPECT_NEAR(car->object.Position().y, plain.y, 0.01);

    // Steering alone turns it within little more than its length.
    float turned = 0;
    const Vec3 start = car->object.Position();
    RawInput::Take({RawEvent::Kind::KeyDown, int(Key::D)});  // held until the test ends
    for (int moment = 0; moment < 10; ++moment) {
        const Quat before = car->object.Rotation();
        Drive({}, 0.4);
        turned += Angle(before, car->object.Rotation());
        EXPECT_LT(Distance(car->object.Position(), start), 9);
    }
    EXPECT_GT(turned, 150);
}

TEST_P(ArmouredCar, ItGetsBackOnItsWheels) {
    for (const Vec3 angles : {Vec3{0, 0, 90}, {0, 0, 180}, {0, 90, 180}, {0, 45, 180}, {80, 0, 0}}) {
        Put(Quat::Euler(angles), 3);
        Drive({}, 4);
        EXPECT_GT(Upright(), 0.99) << angles.x << ", " << angles.y << ", " << angles.z;
    }
}

// The sandbags fit between its wheels, which would lose their grip if the hull lay on top of them.
TEST_P(ArmouredCar, ItDoesNotRunAgroundOnTheEndOfARowOfSandbags) {
    Put();
    Templates::Load("Scenery/Sandbags")->Copy(Pose{plain + Vec3{1.2, 0, 20}, Quat::Euler(0, 85, 0)});
    Drive({Key::W}, 4);
    EXPECT_TRUE(ComesFree());
}

TEST_P(ArmouredCar, ItGetsOffWhatLiftsItsWheels) {
    const auto heap = SceneObject::Create("Heap");
    heap->Position(plain);
    heap->Add<BoxCollider>()->size = {1, 3, 1};
    Put({}, 3);
    Drive({}, 2);
    EXPECT_TRUE(ComesFree());
}

// Another player joins with a car of their own.
struct TwoCars : ArmouredCar {
    static constexpr bool inPlay = true;
    static constexpr int16_t steering = 20;  // degrees, as is the turret's course
    static constexpr float turretCourse = 90;

    TwoCars() {
        const_cast<Room*>(Realtime().CurrentRoom())->players[7].number = 7;
        const auto data = Shared<TankData>::Make(*car->data);
        data->profileId = 8;
        const auto view = copy->object.Get<NetworkView>();
        view->instantiationData = InstantiationDataPlayer(data, /*superWeaponId=*/0, /*vehicleId=*/1).GetObjectArray();
        view->Id(ViewIds::OfPlayer(7, 1));
        copy->OnNetInstantiate(view);
        Put();
    }

    // Ten times a second, the other player reports a place, and then an invalid one that must be ignored.
    void Follow(int frames, Vec3 velocity, bool isInPlay, const std::function<void()>& eachFrame = [] {}) {
        const auto pose = copy->object.Get<NetworkPose>();
        for (; frames > 0; --frames) {
            if (const double now = Realtime().Time(); Now::frame % 6 == 0) {
                copy->ReadState({steering, isInPlay, turretCourse}, now);
                pose->ReadState({place, Quat{}}, now);
                pose->ReadState({Vec3{NAN, 0, 0}, Quat{}}, now + 0.01);
            }
            BattleFrame();
            place += velocity * Now::frameTime;
            eachFrame();
        }
    }

    Vec3 place = plain + Vec3::Forward * 40;
    Ref<TankControllerNG> copy = Templates::Load("01_NG_battle")->Copy(Pose{place})->Get<TankControllerNG>();
};

TEST_P(TwoCars, TheOtherGlidesAsItsPlayerTellsAndComesBackUnseen) {
    const Vec3 ahead{0, 0, 12};
    SceneObject& seen = copy->object;
    Follow(90, ahead, inPlay);
    Follow(30, ahead, inPlay, [&, z = seen.Position().z]() mutable {
        EXPECT_NEAR(seen.Position().z - z, ahead.z * Now::frameTime, 0.01);
        z = seen.Position().z;
    });
    EXPECT_NEAR(copy->speed, ahead.z, 0.1);
    EXPECT_NEAR(copy->Turret()->pose.rotation.EulerAngles().y, turretCourse, 0.1);
    const auto tyre = copy->axleInfos.at(0).leftWheel->wheel;
    constexpr float radius = 0.55f;  // of its wheels
    EXPECT_NEAR(tyre->Position().y - plain.y, radius, 0.01);
    EXPECT_NEAR(SignedAngle(Vec3::Right, tyre->Rotation().Right(), Vec3::Up), steering, 0.1);

    // States from before the car was destroyed don't bring it back, and it is never seen at its wreck again.
    copy->Explode();
    Follow(12, {}, inPlay, [&] { EXPECT_FALSE(copy->IsAvailable()); });
    Follow(90, {}, !inPlay);
    Peer::ReturnsToLife(*copy);  // as if its respawn had been reported
    place.x = 100;
    Follow(60, {}, inPlay, [&] { EXPECT_TRUE(!copy->IsAvailable() || seen.Position().x > 99); });
    EXPECT_TRUE(copy->IsAvailable());
    EXPECT_NEAR(seen.Position().x, 100, 0.01);
}

TEST_P(TwoCars, TheTurretFollowsALockedTargetUntilThePlayerTurnsIt) {
    const auto yaw = [&] { return DeltaAngle(0, car->Turret()->pose.rotation.EulerAngles().y); };
    Device::TouchControls(true);  // players with a mouse aim by themselves
    Follow(90, {}, inPlay);
    Follow(120, {10, 0, 0}, inPlay);
    Follow(30, {}, inPlay);
    EXPECT_NEAR(yaw(), std::atan2(20, 40) * Degrees, 2);  // the other car is now 20 m to the right and 40 m ahead

    Drive({Key::Q}, 0.7);
    const float left = yaw();
    Follow(60, {}, inPlay);
    EXPECT_LT(left, 10);
    EXPECT_NEAR(yaw(), left, 1);
}

TEST_P(TwoCars, TheOthersShellsFlyToTheirTarget) {
    Follow(90, {}, inPlay);  // the other's turret is still seen pointing to the side
    Dispatcher::Send(EventId::StartBurstAimedFire, AimedBurst{copy->data->playerId, copy->DefaultShellType(), car->data->playerId});
    float nearest = INFINITY;
    Follow(120, {}, inPlay, [&] {
        for (const auto& shell : Scenes::FindAll<Shell>())
            nearest = std::min(nearest, Distance(shell->object.Position(), car->object.Position()));
    });
    EXPECT_LT(nearest, 5);
}

INSTANTIATE_TEST_SUITE_P(Jerboas, TwoCars, testing::Values(1));  // both players drive vehicle 1, the Jerboa
INSTANTIATE_TEST_SUITE_P(Cars, ArmouredCar, testing::ValuesIn(Vehicles()), testing::PrintToStringParamName());
