/*
 * Puts tank-shaped bodies, walls, triggers and queries into a physics world and checks what comes
 * out after a number of steps. The fixture gives each test a world of its own with flat terrain in
 * it, and a Tank adds one body with four colliders attached to it. A test places or drives bodies,
 * steps the world, and then reads poses, velocities and the contacts of the latest step. Contacts
 * have to be read after each step if changes are to be added up, because Begun and Ended are
 * reported for a single step.
 */
#include "engine/physics/PhysicsWorld.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "engine/physics/PhysicsBody.h"
#include "engine/physics/PhysicsCollider.h"

namespace {
using Phase = PhysicsContact::Phase;

const int terrain = Layers::Named("Terrain"), player = Layers::Named("Player"), enemy = Layers::Named("Enemy");

// 200 m square
PhysicsShape::Pointer FlatGround() {
    // Eleven samples a side leave ten cells of 20 m each. The vector fills itself with zeros, so
    // the ground is level at height 0.
    return PhysicsShape::Heights(std::vector<float>(11 * 11), 11, 20);
}

// Two tracks, the hull on them and a turret, like those of the first tank.
struct Tank {
    // The lambda changes its copy of the settings before the body is built from them. A caller's
    // kinematic or fastestPush is kept, while vehicle and centreOfMass are overwritten.
    explicit Tank(PhysicsWorld& world, Pose pose, int layer = player, PhysicsBody::Settings settings = {})
        : body(world, pose, [&] {
              settings.vehicle = true;
              settings.centreOfMass = {0, 0.6f, 0};
              return settings;
          }()) {
        std::vector<Vec3> track;
        // Six outline points at each of two x values make a hull of twelve. Its underside is flat
        // from z -2.2 to 2.2 and rises to 0.45 m at both ends, so a low edge meets a slope, not an
        // upright face.
        for (float x : {-0.3f, 0.3f})
            for (Vec3 side :
                 {Vec3{x, 0.45f, -3}, Vec3{x, 0, -2.2f}, Vec3{x, 0, 2.2f}, Vec3{x, 0.45f, 3}, Vec3{x, 0.9f, 3}, Vec3{x, 0.9f, -3}})
                track.push_back(side);
        const auto add = [&](PhysicsShape::Pointer shape, Vec3 place) {
            parts.push_back(std::make_unique<PhysicsCollider>(
                world, PhysicsCollider::Settings{.shape = std::move(shape), .pose = {place}, .layer = layer}, &body));
        };
        // The order is relied on: parts[3] is the turret. Box sizes are full lengths, so the hull
        // spans heights 0.9 to 1.5 and the turret 1.5 to 2.2. The tracks' outer faces lie at x =
        // 1.2 + 0.3 = 1.5 on either side.
        add(PhysicsShape::Hull(track), {-1.2f, 0, 0});
        add(PhysicsShape::Hull(track), {1.2f, 0, 0});
        add(PhysicsShape::Box({2.8f, 0.6f, 5}), {0, 1.2f, 0});
        add(PhysicsShape::Box({2, 0.7f, 2.5f}), {0, 1.85f, 0});
    }

    // Does what a tank's controller does before each step.
    void Drive(float speed, float turn, bool grounded = true) {
        // Velocities are turned into the tank's own axes, changed there and turned back, so z is
        // forwards on any slope. On the ground the upward part is left as it was, and a turn of 0
        // leaves the spin alone.
        const Quat turned = body.Current().rotation;
        Vec3 velocity = turned.Inverse() * body.Velocity(), spin = turned.Inverse() * body.Spin();
        if (grounded) {
            velocity.z = speed;
            velocity.x = 0;
            if (turn != 0) spin.y = turn;
        } else {  // in the air it is pulled downwards, and towards its own tracks
            // An upright tank gets (0, -2, 0) * 45, a pull of 90 straight down. One lying on its
            // roof gets none, as both terms cancel out.
            body.Accelerate((Vec3{0, -1, 0} - turned.Up()) * 45);
        }
        body.Velocity(turned * velocity);
        body.Spin(turned * spin);
    }

    void Dead(bool dead) {
        auto settings = body.CurrentSettings();
        settings.kinematic = dead;
        body.Change(settings);
    }

    // The colliders are given the address of this body, so it is declared first: it is built
    // before them and destroyed after them.
    PhysicsBody body;
    std::vector<std::unique_ptr<PhysicsCollider>> parts;
};

struct PhysicsWorldTest : testing::Test {
    // Counts the body's contacts that are in this phase after the last step, with one layer or with all of them.
    int Count(const PhysicsBody& body, Phase phase, int layer = -1) {
        // The id of a destroyed collider finds nothing in the world, so its contact is left out
        // when a layer is asked for, but still counted when the layer is negative.
        int count = 0;
        for (auto& contact : world.Contacts())
            if (contact.self == body.id && contact.phase == phase &&
                (layer < 0 || (world.Collider(contact.other) && world.Collider(contact.other)->Layer() == layer)))
                ++count;
        return count;
    }
    void Steps(int count) {
        while (count-- > 0) world.Step();
    }

    // Declared before the ground, so that it outlives the collider that refers to it.
    PhysicsWorld world;
    PhysicsCollider ground{world, {.shape = FlatGround(), .pose = {{-100, 0, -100}}, .layer = terrain}};
};
}

TEST_F(PhysicsWorldTest, AParkedTankKeepsItsGround) {
    Tank tank(world, {{0, 0.1f, 0}});
    int begun = 0, ended = 0;
    // A step lasts 0.02 s, so this is a minute. The tank starts 10 cm up to make its landing fall
    // inside the loop. A contact that flickered would raise both sums, and one Begun for several
    // colliders shows that contacts are kept per body.
    for (int i = 0; i < 3000; ++i) {
        world.Step();
        begun += Count(tank.body, Phase::Begun);
        ended += Count(tank.body, Phase::Ended);
    }
    EXPECT_EQ(begun, 1);
    EXPECT_EQ(ended, 0);
    EXPECT_NEAR(tank.body.Current().position.y, 0, 0.03f);
}

TEST_F(PhysicsWorldTest, DeathAndRespawnLeaveTheContactsThatExist) {
    // The tank stands on the ground and touches a wall: a gap of 2 cm counts as touching.
    PhysicsCollider wall(world, {.shape = PhysicsShape::Box({1, 3, 10}), .pose = {{2.02f, 1.5f, 0}}});
    // The wall's near face is at 2.02 - 0.5 = 1.52 and the track's outer face at 1.5, which leaves
    // the 2 cm. The two contacts expected below are the ground and this wall.
    Tank tank(world, {{0, 0, 0}});
    Steps(20);
    EXPECT_EQ(Count(tank.body, Phase::Going), 2);

    tank.Dead(true);
    world.Step();
    EXPECT_EQ(Count(tank.body, Phase::Ended), 2);
    Steps(5);
    EXPECT_TRUE(world.Contacts().empty());

    tank.Dead(false);
    world.Step();
    EXPECT_EQ(Count(tank.body, Phase::Begun), 2);

    for (auto& part : tank.parts) part->Layer(enemy);  // still touches both
    world.Step();
    EXPECT_EQ(Count(tank.body, Phase::Going), 2);

    // In this layer the tank touches neither the terrain nor the wall, so both contacts end though
    // nothing has moved.
    for (auto& part : tank.parts) part->Layer(Layers::Named("ParallelWorld"));
    world.Step();
    EXPECT_EQ(Count(tank.body, Phase::Ended), 2);
}

TEST_F(PhysicsWorldTest, AContactEndsWithEitherSide) {
    auto wall = std::make_unique<PhysicsCollider>(
        world, PhysicsCollider::Settings{.shape = PhysicsShape::Box({1, 3, 10}), .pose = {{2.02f, 1.5f, 0}}});
    Tank tank(world, {{0, 0, 0}});
    Steps(20);
    // Kept because the wall is gone when the Ended contact is read, and that contact still names
    // it by this id.
    const int wallId = wall->id;
    wall.reset();
    world.Step();
    ASSERT_EQ(Count(tank.body, Phase::Ended), 1);  // the contact with the ground goes on
    for (auto& contact : world.Contacts())
        if (contact.phase == Phase::Ended && contact.self == tank.body.id) EXPECT_EQ(contact.other, wallId);

    tank.body.MoveTo({{50, 20, 50}});
    world.Step();
    EXPECT_EQ(Count(tank.body, Phase::Ended), 1);
}

TEST_F(PhysicsWorldTest, AKinematicBodyStaysWhereItIsPut) {
    Tank tank(world, {{0, 0, 0}}, enemy, {.kinematic = true});
    // The velocity is stored but moves nothing: in 50 steps, a second, it would have carried the
    // tank 10 m.
    tank.body.Velocity({0, 0, 10});
    Steps(50);
    EXPECT_EQ(tank.body.Current().position, Vec3{});
    EXPECT_EQ(tank.body.Velocity(), (Vec3{0, 0, 10}));

    // Moved there from far away, it doesn't fling off the tank beside it.
    Tank own(world, {{20, 0, 0}});
    Steps(10);
    // The tracks now end 0.2 m apart, at 21.5 and 21.7. Taken as movement, a jump of 23.2 m within
    // one step would be 1160 m/s.
    tank.body.MoveTo({{23.2f, 0, 0}});
    Steps(10);
    EXPECT_LT(own.body.Velocity().Length(), 1);

    // Poses that come only every third step move it at 10 m/s. It pushes the other tank hardly faster than that.
    own.body.MoveTo({{-20, 0, 0}});
    for (int step = 0; step < 100; ++step) {
        // Each new pose is 0.6 m further on. Spread over three steps that is 10 m/s, but counted
        // for one step alone it would be 30 m/s.
        if (step % 3 == 0) tank.body.MoveTo({{-20, 0, -14 + step * 0.2f}});
        world.Step();
        EXPECT_LT(own.body.Velocity().Length(), 13);
    }
    EXPECT_GT(own.body.Current().position.z, 8);

    // At 75 m/s it is too fast to push, and passes through the other tank.
    Tank wild(world, {{40, 0, -20}}, enemy, {.kinematic = true, .fastestPush = 30});
    own.body.MoveTo({{40, 0, 0}});
    own.body.Velocity({});
    for (int step = 0; step < 100; ++step) {
        // Runs from 9.5 to -10 and back by 1.5 m a step, which is 75 m/s and well above the
        // fastestPush of 30. At both ends the two tanks are clear of each other.
        wild.body.MoveTo({{40, 0, std::abs(step % 27 - 13) * 1.5f - 10}});
        world.Step();
        EXPECT_LT(own.body.Velocity().Length(), 1);
    }
}

// A vehicle that another device moves pushes others only sideways. It can't press a tank through the ground or carry it off, but a tank may
// stand on it.
TEST_F(PhysicsWorldTest, AVehicleThatSinksOrRisesPressesNoOther) {
    Tank own(world, {{0, 0, 0}}), other(world, {{40, 0, 0}}, enemy, {.kinematic = true, .fastestPush = 30});
    for (float speed : {2.f, 5.f, 8.f})
        for (Vec3 beside : {Vec3{}, Vec3{0.4f, 0, 1}, Vec3{1.5f, 0, 2.5f}}) {
            own.body.MoveTo({{0, 0.05f, 0}});
            // At 5 m/s the other tank sinks 0.1 m a step. The last metre of the loop holds it at
            // height 0, inside the tank below, where pressing would show most.
            for (float height = 6; height > -1; height -= speed * PhysicsWorld::stepTime) {
                other.body.MoveTo({beside + Vec3::Up * std::max(height, 0.f)});
                own.Drive(0, 0);
                world.Step();
                ASSERT_NEAR(own.body.Current().position.y, 0, 0.3f) << speed << " m/s, at " << height << " m";
            }
        }

    other.body.MoveTo({{0.3f, 0, 0.5f}});
    Steps(60);  // after its jump, it touches nobody for a moment
    own.body.MoveTo({{0, 5, 0}});
    own.body.Velocity({});
    Steps(200);
    // The other tank's turret ends at 2.2 m, so a height above 1 means that this one came to stand
    // on it and didn't fall through to the ground.
    EXPECT_GT(own.body.Current().position.y, 1);
    // The lower tank rises 20 m at 8 m/s. If it carried the upper one along, that would end far
    // above the 5 m allowed below.
    for (float height = 0; height < 20; height += 8 * PhysicsWorld::stepTime) {
        other.body.MoveTo({{0.3f, height, 0.5f}});
        world.Step();
    }
    EXPECT_LT(own.body.Current().position.y, 5);
}

TEST_F(PhysicsWorldTest, AQueryNeverReportsWhatItStartsIn) {
    Tank tank(world, {{0, 0, 0}});
    PhysicsCollider wall(world, {.shape = PhysicsShape::Box({10, 10, 1}), .pose = {{0, 0, 20}}});
    const Vec3 gun{0, 1.85f, 0};  // in the turret
    // The wall's face is at 20 - 0.5 = 19.5. The sphere's centre stops its radius of 0.05 short of
    // that, at 19.45, hence the wider tolerance for the distance than for the point.
    for (const PhysicsHit& hit :
         {world.Ray(gun, Vec3::Forward, 100), world.SphereSweep(gun, 0.05f, Vec3::Forward, 100), world.Line(gun, {0, 1.85f, 30})}) {
        ASSERT_EQ(hit.collider, &wall);
        EXPECT_NEAR(hit.distance, 19.5f, 0.06f);
        EXPECT_NEAR(hit.point.z, 19.5f, 0.01f);
        EXPECT_NEAR(hit.normal.z, -1, 1e-4f);
    }
    // With its radius the capsule covers heights 0.5 to 2.2 and is 0.2 m wide. It passes between
    // the tracks, whose inner faces are at x = 0.9 on either side.
    const auto onTheWay = world.CapsuleSweep({0, 0.6f, -10}, {0, 2.1f, -10}, 0.1f, Vec3::Forward, 100);
    EXPECT_EQ(onTheWay.size(), 3u);  // hull, turret and wall
    EXPECT_EQ(world.Ray({0, 1.85f, -10}, Vec3::Forward, 100).collider, tank.parts[3].get());
    EXPECT_EQ(world.Ray({0, 0.4f, -10}, Vec3::Forward, 100, Layers::Mask({"Default"})).collider, &wall);  // other layers don't stop it
    EXPECT_FALSE(world.Ray({30, -5, 30}, Vec3::Up, 100));  // from below, the ground isn't hit
    EXPECT_FALSE(world.SphereSweep({30, -5, 30}, 0.5f, Vec3::Up, 100));
    // An endless ray is allowed, while a direction that is zero or not a number gives no hit.
    EXPECT_TRUE(world.Ray({30, 5, 30}, -Vec3::Up, INFINITY));
    EXPECT_FALSE(world.Ray({30, 5, 30}, {}, 100));
    EXPECT_FALSE(world.Ray({30, 5, 30}, {NAN, 0, 0}, 100));
}

TEST_F(PhysicsWorldTest, AShellThatMovesBySweepsPassesNoWall) {
    PhysicsCollider wall(world, {.shape = PhysicsShape::Box({40, 40, 0.2f}), .pose = {{0, 0, 20}, Quat::Euler(10, 20, 0)}});
    for (int shell = 0; shell < 500; ++shell) {
        // Gives 25 directions sideways times 20 upwards, as the second division is between whole
        // numbers. Shell 26, for example, gets x = -0.23 and y = 0.02 before normalising.
        const Vec3 direction = Vec3{shell % 25 * 0.02f - 0.25f, shell / 25 * 0.02f, 1}.Normalised();
        // From 0.31 to 0.809 m, more than the wall's thickness of 0.2, so checking only the end
        // points of the steps could miss it.
        const float step = 0.31f + shell * 0.001f;
        Vec3 at{0, 1, 0};
        PhysicsHit hit;
        for (int i = 0; i < 200 && !hit; ++i) {
            hit = world.SphereSweep(at, 0.05f, direction, step);
            // On a hit it advances only as far as the hit, so the sphere ends up touching the
            // wall. The sweep after the loop starts from there and must still report it.
            at += direction * (hit ? hit.distance : step);
        }
        ASSERT_EQ(hit.collider, &wall) << shell;
        const PhysicsHit again = world.SphereSweep(at, 0.05f, direction, step);  // from where it lies on the wall
        ASSERT_EQ(again.collider, &wall) << shell;
    }
}

TEST_F(PhysicsWorldTest, ATriggerSeesWhatStandsInItAndWhatLeaves) {
    Tank parked(world, {{0, 0, 0}}, enemy, {.kinematic = true});
    Steps(50);
    // A radius of 1 m reaches both tracks, which begin 0.9 m to either side. How many contacts
    // arise is not laid down beyond two, but the number must hold for 500 steps and then end as a
    // whole.
    PhysicsCollider mine(world, {.shape = PhysicsShape::Sphere(1), .pose = {{0, 0, 0}}, .trigger = true});
    const auto seen = [&](Phase phase) {
        return std::ranges::count_if(world.Contacts(), [&](auto& c) { return c.self == mine.id && c.trigger && c.phase == phase; });
    };
    world.Step();
    const auto parts = seen(Phase::Begun);
    EXPECT_GE(parts, 2);
    for (int i = 0; i < 500; ++i) {
        world.Step();
        ASSERT_EQ(seen(Phase::Going), parts);
    }
    // Queries include triggers unless told otherwise, so the one result is the mine, which is in
    // the Default layer because it names no other.
    EXPECT_EQ(world.SphereOverlap({0, 0, 0}, 0.5f, Layers::Mask({"Default"})).size(), 1u);
    EXPECT_TRUE(world.SphereOverlap({0, 0, 0}, 0.5f, Layers::Mask({"Default"}), /*triggers=*/false).empty());
    EXPECT_FALSE(world.Ray({0, 0.5f, 5}, -Vec3::Forward, 10, Layers::Mask({"Default"}), /*triggers=*/false));

    parked.body.MoveTo({{20, 0, 0}});
    world.Step();
    EXPECT_EQ(seen(Phase::Ended), parts);
}

TEST_F(PhysicsWorldTest, AFallingTriggerMeetsTheGround) {
    PhysicsBody body(world, {{0, 10, 0}}, {.mass = 1});
    PhysicsCollider grenade(world, {.shape = PhysicsShape::Sphere(0.3f), .trigger = true}, &body);
    int meetings = 0;
    // Contacts of a trigger carry the collider's id as self, where those of solid parts carry the
    // body's. The sphere has to fall 9.7 m within these two seconds, and must report the ground
    // once, not anew in each step.
    for (int i = 0; i < 100; ++i) {
        world.Step();
        for (auto& contact : world.Contacts())
            meetings += contact.self == grenade.id && contact.other == ground.id && contact.phase == Phase::Begun;
    }
    EXPECT_EQ(meetings, 1);
}

TEST_F(PhysicsWorldTest, PartsFollowTheirTurretAndQueriesSeeItAtOnce) {
    Tank tank(world, {{0, 0, 0}});
    Steps(20);
    PhysicsCollider gun(world, {.shape = PhysicsShape::Box({0.2f, 0.2f, 4}), .pose = {{0, 1.9f, 3}}, .layer = player}, &tank.body);
    // The gun spans z from 1 to 5, beyond the tracks' end at 3, so only the gun can be hit here.
    // No step is made between the moves and the rays below, since queries must see new poses at
    // once.
    EXPECT_EQ(world.Ray({0, 5, 4}, -Vec3::Up, 10).collider, &gun);
    gun.MoveTo({{3, 1.9f, 0}, Quat::Euler(0, 90, 0)});
    EXPECT_EQ(world.Ray({0, 5, 4}, -Vec3::Up, 10).collider, &ground);
    EXPECT_EQ(world.Ray({4, 5, 0}, -Vec3::Up, 10).collider, &gun);
    tank.body.MoveTo({{50, 0, 0}});
    EXPECT_EQ(world.Ray({54, 5, 0}, -Vec3::Up, 10).collider, &gun);
    EXPECT_EQ(tank.body.Blended(0.5f).position, (Vec3{50, 0, 0}));  // a jump isn't blended
}

// Where a ramp leads down into a gorge, the wall beside it starts only a few centimetres high.
TEST_F(PhysicsWorldTest, ATankDrivesOverTheRimOfALowWall) {
    for (float height : {0.02f, 0.05f, 0.1f}) {
        // The first four corners are the top, and the last two lie 1 m below ground under its
        // front edge. Only the given height of the front face shows above the terrain.
        const std::vector<Vec3> corners{{-50, height, 0}, {50, height, 0}, {-50, height, 60}, {50, height, 60}, {-50, -1, 0}, {50, -1, 0}};
        const PhysicsCollider plateau(
            world, {.shape = PhysicsShape::Mesh(corners, {0, 2, 1, 1, 2, 3, 0, 1, 5, 0, 5, 4}), .pose = {}, .layer = terrain});
        for (float course : {0.f, 30.f, 60.f}) {
            Tank tank(world, {{0, 0.1f, -8}, Quat::Euler(0, course, 0)});
            for (int step = 0; step < 150; ++step) {
                tank.Drive(10, 0);
                world.Step();
            }
            // 150 steps at 10 m/s make 30 m at best, so the rim may cost no more than 3 m.
            EXPECT_GT(Distance(tank.body.Current().position, {0, 0, -8}), 27) << height << " m high, met at " << course << " degrees";
        }
    }
}

TEST_F(PhysicsWorldTest, ATankClimbsNoSteepRockAtItsCorner) {
    std::vector<Vec3> corners;  // of a rock 6 m high
    // A ring of half width 3.3 at the bottom and one of half width 2 at the top, 6 m higher, give
    // sides of about 78 degrees. Corners 0 to 3 are the lower ring, 4 to 7 the upper.
    for (Vec3 half : {Vec3{3.3f, 0, 3.3f}, Vec3{2, 6, 2}})
        for (Vec3 side : {Vec3{-1, 1, -1}, Vec3{1, 1, -1}, Vec3{1, 1, 1}, Vec3{-1, 1, 1}}) corners.push_back(half * side);
    const PhysicsCollider rock(
        world,
        {.shape = PhysicsShape::Mesh(corners, {0, 4, 5, 0, 5, 1, 1, 5, 6, 1, 6, 2, 2, 6, 7, 2, 7, 3, 3, 7, 4, 3, 4, 0, 4, 7, 6, 4, 6, 5}),
         .pose = {},
         .layer = terrain});
    const Quat course = Quat::Euler(0, 50, 0);
    for (float beside = -3; beside <= 3; beside += 0.5f) {
        // Turning the offset along with the course gives parallel lanes half a metre apart, each
        // starting 14 m before the rock's middle.
        Tank tank(world, {course * Vec3{beside, 0.05f, -14}, course});
        for (int step = 0; step < 75; ++step) {
            // The rock is in the terrain layer too, so a tank that touches nothing but the rock
            // still counts as grounded and keeps pushing at 20 m/s.
            tank.Drive(20, 0, Count(tank.body, Phase::Going, terrain) > 0);
            world.Step();
            ASSERT_LT(tank.body.Current().position.y, 2) << beside << " m beside its middle";
        }
    }
}

TEST_F(PhysicsWorldTest, TwentyTanksDriveBlindlyForAMinute) {
    // Hills with a wall around them, and houses and curbs to run into.
    std::vector<float> heights;
    for (int z = 0; z < 101; ++z)
        for (int x = 0; x < 101; ++x) heights.push_back(2 * std::sin(x * 0.3f) * std::cos(z * 0.25f) + 10);
    // 101 samples 3 m apart make a square of 300 m, with heights between 8 and 12.
    PhysicsCollider hills(world, {.shape = PhysicsShape::Heights(heights, 101, 3), .pose = {{-150, 0, -150}}, .layer = terrain});
    std::vector<std::unique_ptr<PhysicsCollider>> things;
    const auto above = [&](float x, float z) { return world.Ray({x, 100, z}, -Vec3::Up, 200, Layers::Mask({"Terrain"})).point; };
    uint32_t seed = 7;
    const auto random = [&](float from, float to) {
        // The multiplication wraps around at 32 bits, as unsigned numbers do. The upper 24 bits
        // fit a float exactly and, divided by 2^24, give a fraction below 1. The fixed seed
        // repeats the same sequence in each run.
        return from + (to - from) * float((seed = seed * 1664525 + 1013904223) >> 8) / (1 << 24);
    };
    const auto build = [&](Vec3 size, Vec3 place, float turn) {
        things.push_back(std::make_unique<PhysicsCollider>(
            world, PhysicsCollider::Settings{.shape = PhysicsShape::Box(size), .pose = {place, Quat::Euler(0, turn, 0)}}));
    };
    for (int side = 0; side < 4; ++side) build({300, 30, 2}, Quat::Euler(0, side * 90, 0) * Vec3{0, 10, 149}, side * 90);
    // Each box is centred on the surface, so half of it is buried: a height of 0.2 leaves a curb
    // of 10 cm, and 5 leaves a house of 2.5 m.
    for (int i = 0; i < 500; ++i)
        build({random(0.5f, 6), random(0.2f, 5), random(0.5f, 6)}, above(random(-140, 140), random(-140, 140)), random(0, 90));
    // Draws places until a sphere of 4 m meets nothing but terrain. Tanks placed earlier count as
    // obstacles, so each has to exist before the next place is sought.
    const auto free = [&] {
        Vec3 place;
        do place = above(random(-140, 140), random(-140, 140));
        while (!world.SphereOverlap(place, 4, ~Layers::Mask({"Terrain"})).empty());
        return place;
    };
    struct Driver : Tank {
        using Tank::Tank;
        float speed = 0, turn = 0;
        int contacts = 0;
    };
    std::vector<std::unique_ptr<Driver>> drivers;
    for (int i = 0; i < 20; ++i) drivers.push_back(std::make_unique<Driver>(world, Pose{free() + Vec3{0, 1, 0}}));

    for (int step = 0; step < 3000; ++step) {
        for (auto& driver : drivers) {
            if (step % 50 == 0) {
                driver->speed = random(0, 1) < 0.8f ? 10 : -10;
                driver->turn = random(-0.75f, 0.75f);
            }
            driver->Drive(driver->speed, driver->turn, driver->contacts > 0);
        }
        world.Step();
        // Keeps a running number of terrain contacts, so it must see the result of each step.
        // Above zero, the next Drive treats the tank as grounded.
        for (auto& driver : drivers)
            driver->contacts += Count(driver->body, Phase::Begun, terrain) - Count(driver->body, Phase::Ended, terrain);
    }
    for (auto& driver : drivers) {
        const Pose& pose = driver->body.Current();
        // The tank leans by less than 60 degrees, so it hasn't tipped over. The body's origin is
        // at the underside of its tracks, so the next check allows it to sink in by 0.3 m.
        EXPECT_GT(pose.rotation.Up().y, 0.5f);
        EXPECT_GT(pose.position.y, above(pose.position.x, pose.position.z).y - 0.3f);
    }
}
