#include "engine/physics/Physics.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "engine/device/Log.h"
#include "engine/math/Maths.h"
#include "engine/navigation/Navigation.h"
#include "engine/navigation/NavigationObstacle.h"
#include "engine/navigation/NavigationSurface.h"
#include "engine/objects/Frame.h"
#include "engine/objects/Now.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/HullCollider.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/SphereCollider.h"
#include "engine/physics/WheelCollider.h"

namespace {
struct Witness : Component {
    int grounds = 0, begins = 0, inside = 0, entered = 0;
    float fastest = 0;
    void WhenContactBegins(const Contact& contact) override {
        ++begins;
        grounds += contact.layer == Layers::Named("Terrain");
        fastest = std::max(fastest, contact.relativeVelocity.Length());
    }
    void WhenContactEnds(const Contact& contact) override { grounds -= contact.layer == Layers::Named("Terrain"); }
    void WhenEntered(Ref<Collider>) override {
        ++entered;
        ++inside;
    }
    void WhenLeft(Ref<Collider>) override { --inside; }
};

struct Physical : testing::Test {
    Physical() {
        ground = Make<BoxCollider>("Ground", {0, -1, 0});
        ground->Get<BoxCollider>()->size = {100, 2, 100};
        ground->layer = Layers::Named("Terrain");
    }
    ~Physical() override { Frame::DestroyEverything(); }

    template <class... C>
    static Ref<SceneObject> Make(std::string name, Vec3 place, Ref<SceneObject> parent = {}) {
        auto object = SceneObject::Create(std::move(name), parent);
        object->pose.position = place;
        (object->Add<C>(), ...);
        return object;
    }
    // Steps frames as the host does. Frames and physics steps differ in length.
    static void Frames(int count, double seconds = 0.03) {
        static double stepped = 0;
        while (count-- > 0) {
            Frame::Begin(seconds);
            Frame::FirstFrameHooks();
            for (; stepped + Now::physicsStep <= Now::time; stepped += Now::physicsStep) {
                Frame::PhysicsStepHooks();
                Physics::Step();
                Frame::AfterPhysicsStep();
            }
            Frame::FrameHooks();
            Frame::End();
        }
    }

    Log::Record log;
    Ref<SceneObject> ground;
};
}

TEST_F(Physical, ACarHasAContactForEachWheel) {
    auto car = Make<RigidBody, Witness>("Car", {0, 1, 0});
    car->Get<RigidBody>()->vehicle = car->Get<RigidBody>()->contactForEachPart = true;
    for (Vec3 place : {Vec3{-1, 0, -2}, Vec3{1, 0, -2}, Vec3{-1, 0, 2}, Vec3{1, 0, 2}}) Make<BoxCollider>("Wheel", place, car);
    Frames(60);
    EXPECT_EQ(car->Get<Witness>()->grounds, 4);
    car->Position({0, 9, 0});
    Frames(3);
    EXPECT_EQ(car->Get<Witness>()->grounds, 0);
}

TEST_F(Physical, ATankOfPartsFallsStandsAndDies) {
    auto tank = Make<RigidBody, Witness>("Tank", {0, 3, 0});
    tank->Get<RigidBody>()->vehicle = true;
    auto hull = Make<BoxCollider>("Hull", {0, 0.5f, 0}, tank), turret = Make<BoxCollider>("Turret", {0, 1.5f, 0}, hull);
    auto gun = Make<BoxCollider>("Gun", {0, 0, 2}, turret);
    hull->Get<BoxCollider>()->size = {3, 1, 6};
    gun->Get<BoxCollider>()->size = {0.2f, 0.2f, 4};
    auto witness = tank->Get<Witness>();

    Frames(100);
    EXPECT_NEAR(tank->Position().y, 0, 0.05f);
    EXPECT_EQ(witness->grounds, 1);
    EXPECT_EQ(witness->begins, 1);
    EXPECT_GT(witness->fastest, 5);

    // The gun turns with its turret, and a query sees it at once.
    EXPECT_EQ(Physics::Ray({0, 9, 3.5f}, -Vec3::Up).collider, gun->Get<Collider>());
    EXPECT_EQ(Physics::Ray({0, 9, 3.5f}, -Vec3::Up).Object(), tank);
    turret->pose.rotation = Quat::Euler(0, 90, 0);
    EXPECT_EQ(Physics::Ray({0, 9, 3.5f}, -Vec3::Up).collider, ground->Get<Collider>());
    EXPECT_EQ(Physics::Ray({3.5f, 9, 0}, -Vec3::Up).collider, gun->Get<Collider>());

    // A destroyed tank touches nothing. Once it is alive again, in another place, it stands on the ground.
    tank->Get<RigidBody>()->kinematic = true;
    Frames(3);
    EXPECT_EQ(witness->grounds, 0);
    tank->Position({20, 0, 20});
    EXPECT_NEAR(turret->Get<Collider>()->Bounds().Centre().x, 20, 0.01f);
    tank->Get<RigidBody>()->kinematic = false;
    Frames(3);
    EXPECT_EQ(witness->grounds, 1);
    ground->Destroy();
    Frames(3);
    EXPECT_EQ(witness->grounds, 0);
    EXPECT_TRUE(log.Lines().empty());
}

TEST_F(Physical, ASlopingRailStopsAVehicleWhereItsRoofMeetsIt) {
    const auto tank = Make<RigidBody, BoxCollider>("Tank", {0, 0.75f, 0});
    tank->Get<BoxCollider>()->size = {3, 1.5f, 6};
    const auto body = tank->Get<RigidBody>();
    body->vehicle = true;
    const auto rail = Make<BoxCollider>("Rail", {1, 1.8f, 8});
    rail->Rotation(Quat::Euler(11, 0, 0));
    rail->Get<BoxCollider>()->size = {0.5f, 1, 20};
    const auto drive = [&](float speed) {
        for (int i = 0; i < 90; ++i) {
            body->Velocity({0, body->Velocity().y, speed});
            Frames(1, 0.02);
        }
        return tank->Position().z;
    };
    // The rail slopes down ahead, and is as low as the roof at z = 7. The tank's front is 3 m ahead of its middle.
    const float in = drive(11);
    EXPECT_LT(in, 4.5f) << "it is pressed on the ground under the rail";
    EXPECT_LT(drive(-1), in - 1.5f) << "it can't back out";
}

TEST_F(Physical, AnObjectIsShownBetweenTheLastTwoSteps) {
    auto body = Make<RigidBody>("Body", {0, 10, 0});
    body->Get<RigidBody>()->weightless = true;
    body->Get<RigidBody>()->Velocity({10, 0, 0});
    Frames(5, 0.02);
    float last = body->Position().x;
    for (int i = 0; i < 50; ++i) {
        Frames(1, 0.007);
        EXPECT_NEAR(body->Position().x - last, 0.07f, 0.002f);
        last = body->Position().x;
    }
    body->pose.position.x = 50;  // a jump isn't interpolated
    Frames(1, 0.001);
    EXPECT_NEAR(body->Position().x, 50, 0.21f);  // it moves 0.2 m in a step
    EXPECT_GE(body->Position().x, 50);
    EXPECT_EQ(body->Get<RigidBody>()->Velocity(), (Vec3{10, 0, 0}));

    body->pose.position.y = NAN;  // invalid values are undone
    body->Get<RigidBody>()->Velocity({0, INFINITY, 0});
    Frames(2);
    EXPECT_NEAR(body->Position().y, 10, 0.01f);
}

TEST_F(Physical, ATriggerCountsItsVisitorsWhateverBecomesOfThem) {
    auto gate = Make<Witness>("Gate", {10, 0, 0}), zone = Make<SphereCollider>("Zone", {}, gate);
    zone->Get<SphereCollider>()->trigger = true;
    zone->Get<SphereCollider>()->radius = 2;
    auto parked = Make<RigidBody, BoxCollider>("Parked", {10, 1, 0});
    parked->Get<RigidBody>()->kinematic = true;
    auto witness = gate->Get<Witness>();
    Frames(3);
    EXPECT_EQ(witness->inside, 1);

    parked->Position({30, 1, 0});
    Frames(2);
    EXPECT_EQ(witness->inside, 0);
    zone->Position({30, 1, 0});
    Frames(2);
    EXPECT_EQ(witness->inside, 1);
    parked->layer = Layers::Named("ParallelWorld");
    Frames(2);
    EXPECT_EQ(witness->inside, 0);
    parked->layer = 0;
    Frames(2);
    parked->Destroy();
    Frames(2);
    EXPECT_EQ(witness->inside, 0);
    EXPECT_EQ(witness->entered, 3);
    EXPECT_EQ(witness->begins, 0);
}

TEST_F(Physical, CollidersFollowBodiesThatComeAndGo) {
    auto crate = Make<BoxCollider>("Crate", {0, 5, 0});
    Frames(10);
    EXPECT_EQ(crate->Position().y, 5) << "without a body it is scenery, which doesn't fall";
    crate->Add<RigidBody>();
    Frames(60);
    EXPECT_NEAR(crate->Position().y, 0.5f, 0.05f);
    auto lid = Make<BoxCollider>("Lid", {0, 1, 0}, crate);
    Frames(1);
    lid->Parent({}, /*keepWorldPose=*/true);  // taken off in the same frame in which the body goes
    crate->Get<RigidBody>()->Destroy();
    Frames(2);
    EXPECT_TRUE(Physics::Ray({0, 5, 0}, -Vec3::Up).collider == lid->Get<Collider>());
    lid->Destroy();
    Frames(1);
    auto collider = crate->Get<BoxCollider>();
    EXPECT_FALSE(collider->Body());
    EXPECT_TRUE(Physics::Ray({0, 5, 0}, -Vec3::Up, 5, Layers::Mask({"Default"})));
    collider->size.y = 3;
    Frames(1);
    EXPECT_NEAR(collider->Bounds().Size().y, 3, 0.01f);
    collider->Enabled(false);
    EXPECT_FALSE(Physics::Ray({0, 5, 0}, -Vec3::Up, 5, Layers::Mask({"Default"})));
    EXPECT_EQ(Physics::InSphere({0, 0, 0}, 1).size(), 1u) << "only the ground";
}

TEST_F(Physical, HullsAndMeshesHaveTheirExactSize) {
    const std::vector<Mesh::Vertex> corners{{{-1, 0, -1}}, {{-1, 0, 1}},     {{1, 0, 1}},    {{1, 0, -1}},
                                            {{0, 2, 0}},   {{-1, 1.5f, -1}}, {{0, 1.5f, 1}}, {{1, 1.5f, -1}}};
    // A pyramid, and above it a leaf: a triangle that is visible from both sides. Vehicles and shots pass through leaves.
    const auto mesh =
        Shared<Mesh>::Make("Roof", corners, std::vector<uint32_t>{0, 1, 4, 1, 2, 4, 2, 3, 4, 3, 0, 4, /*leaf*/ 5, 6, 7, 7, 6, 5});
    auto hull = Make<HullCollider>("Hull", {10, 0, 0}), surface = Make<MeshCollider>("Surface", {20, 0, 0});
    surface->pose.scale = {2, 1, 1};
    for (int i = 0; i < 5; ++i) hull->Get<HullCollider>()->points.push_back(corners[i].position);
    surface->Get<MeshCollider>()->mesh = mesh;
    EXPECT_NEAR(Physics::Ray({10.5f, 9, 0}, -Vec3::Up).point.y, 1, 0.01f);
    EXPECT_NEAR(Physics::Ray({20, 9, -0.5f}, -Vec3::Up).point.y, 1, 0.01f);  // through the leaf
    surface->Get<MeshCollider>()->convex = true;                             // a convex hull includes the leaf
    EXPECT_GT(Physics::Ray({20, 9, -0.5f}, -Vec3::Up).point.y, 1.5f);

    // Hulls without a volume: nothing, a point, a line, a face.
    for (size_t count = 0; count < 4; ++count) {
        hull->Get<HullCollider>()->points.resize(count);
        EXPECT_GE(Physics::Ray({10, 9, 0}, -Vec3::Up).distance, 8.9f);
        hull->Get<HullCollider>()->points = {corners[0].position, corners[1].position, corners[2].position};
    }
}

// There is a way round the wall's right end until the parked vehicle blocks it.
TEST_F(Physical, WaysLeadRoundSceneryAndParkedVehicles) {
    Make<BoxCollider>("Wall", {-20, 0, 0})->Get<BoxCollider>()->size = {62, 5, 1};
    auto parked = Make<NavigationObstacle>("Parked", {25, 0, 0});
    parked->Get<NavigationObstacle>()->size = {46, 2, 3};
    parked->Get<NavigationObstacle>()->Enabled(false);
    SceneObject::Create("Ways")->Add<NavigationSurface>();
    Frames(1);

    NavigationPath path;
    const auto status = [&](int areas = Navigation::AllAreas) {
        Navigation::FindPath({-20, 0, -20}, {-20, 0, 20}, areas, path);
        return path.status;
    };
    EXPECT_EQ(status(), NavigationPath::Status::Complete);
    EXPECT_GE(path.corners.size(), 4u);
    EXPECT_EQ(status(/*areas=*/0), NavigationPath::Status::Invalid);
    parked->Get<NavigationObstacle>()->Enabled(true);
    Frames(2);
    EXPECT_EQ(status(), NavigationPath::Status::Partial);
    parked->Destroy();
    Frames(2);
    EXPECT_EQ(status(), NavigationPath::Status::Complete);
    Vec3 nearest;
    EXPECT_TRUE(Navigation::Nearest({-20, 0, 0}, nearest, 5)) << "beside the wall";
}

namespace {
// Four wheels and no other collider. At rest, the car's origin lies on the ground. That is a wheel's radius of 0.5 m, and half of the
// suspension's 0.3 m, below the highest position of a hub.
struct Wheeled : Physical {
    Wheeled() {
        ground->Get<BoxCollider>()->size = {1000, 2, 1000};
        body->inertiaSize = {2, 1, 4};
        body->mass = 1000;
        body->centreOfMass = {0, 0.4f, 0};
        for (float z : {1.5f, -1.5f})
            for (float x : {-1.f, 1.f}) wheels.push_back(Make<WheelCollider>("Wheel", {x, 0.65f, z}, car)->Get<WheelCollider>());
    }
    void Set(float WheelCollider::* field, float value) {
        for (auto& wheel : wheels) (*wheel).*field = value;
    }
    static void Wait(double seconds) { Frames(RoundToInt(seconds / 0.02), 0.02); }

    Ref<SceneObject> car = Make<RigidBody>("Car", {});
    Ref<RigidBody> body = car->Get<RigidBody>();
    std::vector<Ref<WheelCollider>> wheels;
};
}

TEST_F(Wheeled, AnyWeightLandsAndComesToRestAtTheSpringsTarget) {
    for (const auto& [mass, height] : {std::pair{300.f, 1.f}, {1000.f, 12.f}, {4000.f, 3.f}}) {
        body->mass = mass;
        car->Position({0, height, 0});
        Wait(0.1);
        EXPECT_FALSE(wheels[0]->GroundHit());
        Wait(8);
        EXPECT_NEAR(car->Position().y, 0, 0.002) << mass;
        EXPECT_LT(body->Velocity().Length() + body->Spin().Length(), 0.001) << mass;
        EXPECT_NEAR(wheels[0]->HubPosition().y, wheels[0]->radius, 0.002);
    }
}

TEST_F(Wheeled, BrakesHoldItOnASlopeAlongAndAcross) {
    const Quat slope = Quat::Euler(-20, 0, 0);
    ground->pose = {slope * Vec3{0, -1, 0}, slope};
    Set(&WheelCollider::brakeTorque, 2000);
    for (float course : {90.f, 40.f, 0.f}) {
        car->World({{}, slope * Quat::Euler(0, course, 0)});
        Wait(3);
        const Vec3 parked = car->Position();
        Wait(20);
        EXPECT_LT(Distance(car->Position(), parked), 0.005) << course;
    }
    Set(&WheelCollider::brakeTorque, 0);
    Wait(1);
    EXPECT_NEAR(body->Velocity().Length(), 9.81 * std::sin(20 * Radians), 0.2);
}

TEST_F(Wheeled, MotorAndBrakeActAsFarAsTheTyresGrip) {
    Set(&WheelCollider::motorTorque, 250);  // 2 m/s², less what it takes to spin the wheels
    Wait(5);
    EXPECT_NEAR(body->Velocity().z, 9.6, 0.2);
    EXPECT_NEAR(car->Position().x, 0, 0.05);

    // Locked wheels slide with the friction at the end of the curve.
    Set(&WheelCollider::motorTorque, 0);
    Set(&WheelCollider::brakeTorque, 1e5);
    const float before = body->Velocity().z;
    Wait(1);
    EXPECT_NEAR(before - body->Velocity().z, wheels[0]->forwardFriction.asymptoteValue * 9.81, 0.4);
    Wait(2);
    EXPECT_LT(body->Velocity().Length(), 0.001);
}

TEST_F(Wheeled, ItFollowsItsSteeringAndCoastsToAHalt) {
    body->Velocity({0, 0, 4});
    wheels[0]->steerAngle = wheels[1]->steerAngle = 15;
    Wait(2);
    const float betweenAxles = 3;
    EXPECT_NEAR(body->Velocity().Length() / body->Spin().y, betweenAxles / std::tan(15 * Radians), 1.5);  // the radius of its turn

    Set(&WheelCollider::coastingDrag, 0.3f);
    Wait(3);
    EXPECT_LT(body->Velocity().Length(), 0.001);
}

TEST_F(Physical, KicksAndSpinKnowNoMassButKeepToTheLimits) {
    const auto body = Make<RigidBody, BoxCollider>("Plane", {0, 50, 0})->Get<RigidBody>();
    body->weightless = true;
    body->mass = 5000;
    body->AccelerateSpin({0, 10, 0});
    body->Kick({3, 0, 0}, {0, 50, 0});
    body->Velocity({0, 0, 1});  // this doesn't undo a kick that is still due
    Frames(1, 0.021);           // one step of 0.02 s
    EXPECT_NEAR(body->Spin().y, 0.2, 0.01);
    EXPECT_LT(Distance(body->Velocity(), {3, 0, 1}), 0.01);

    body->fastestSpin = 1;
    const Quat before = body->Rotation();
    body->Kick({0, 200, 0}, body->object.World().Point({0, 0, 4}));
    Frames(1, 0.02);
    EXPECT_LT(body->Spin().x, -0.95) << "a kick under the nose lifts it";
    // 1 radian a second for 0.02 s is 1.15 degrees.
    EXPECT_LT(Angle(before, body->Rotation()), 1.2) << "the limit holds within the step, too";

    body->Velocity({0, -body->fastestFall, 0});
    body->Accelerate({0, -200, 0});
    Frames(1, 0.02);
    EXPECT_GE(body->Velocity().y, -body->fastestFall - 0.01f) << "or it would pass through thin ground";

    body->frozenRotation = true;
    const Quat frozen = body->Rotation();
    body->Kick({0, 200, 0}, body->object.World().Point({4, 0, 0}));
    Frames(5);
    EXPECT_TRUE(Near(frozen, body->Rotation()));
}

TEST_F(Physical, ABodyThatIsTurnedInEachFrameMovesEvenly) {
    const auto body = Make<RigidBody, BoxCollider>("Plane", {0, 50, 0})->Get<RigidBody>();
    body->weightless = true;
    body->Velocity({0, 0, 100});
    Frames(3, 1 / 60.0);
    for (int frame = 1; frame <= 12; ++frame) {
        const float before = body->object.Position().z;
        Frames(1, 1 / 60.0);
        body->Rotation(Quat::Euler(0, 0, float(frame)));
        EXPECT_NEAR(body->object.Position().z - before, 100 / 60.0, 0.01);
        EXPECT_NEAR(body->object.Rotation().EulerAngles().z, frame, 0.01);
    }
}

TEST_F(Physical, TheClosestPointOfABoxFollowsItsTurnAndScale) {
    const auto box = Make<BoxCollider>("Zone", {10, 0, 0})->Get<BoxCollider>();
    box->size = {2, 2, 4};
    box->object.pose.rotation = Quat::Euler(0, 45, 0);
    box->object.pose.scale = Vec3::One * 2;
    const Vec3 middle{10, 0, 0}, along = box->object.Rotation().Forward();
    EXPECT_LT(Distance(box->ClosestPoint(middle + along * 50), middle + along * 4), 0.001);
    EXPECT_LT(Distance(box->ClosestPoint(middle + along * 3), middle + along * 3), 0.001) << "inside it";
}
