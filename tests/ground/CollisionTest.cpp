// Drives vehicles head on and askew into one thing of each kind that stands on a map. If you change a vehicle or a map, let any vehicle
// drive into all the things of a map:
//     ALL=1 build/bin/ground_quillon_tests --gtest_filter='*MapCollision*/scnb_mars_15'
#include <gtest/gtest.h>

#include <cstdlib>
#include <set>
#include <tuple>

#include "engine/data/Templates.h"
#include "engine/models/Ground.h"
#include "engine/physics/BoxCollider.h"
#include "game/options/Game.h"
#include "harness/Driver.h"
#include "harness/Guest.h"

namespace {
constexpr float upright = 0.64f;  // cosine of 50 degrees
constexpr double patience = 2;    // seconds that it may lie or lean

const bool all = std::getenv("ALL");

// Drives from `start` into what stands ahead, pushes on, and lets go. Returns the longest time for which the vehicle leaned or lay.
double LiesFor(const Driver& driver, const Pose& start) {
    driver.vehicle->MakeRespawn(start.position, start.rotation, /*restoreLife=*/true);
    double lying = 0, longest = 0;
    const auto look = [&] {
        lying = driver.vehicle->object.Rotation().Up().y < upright ? lying + Now::frameTime : 0;
        longest = std::max(longest, lying);
    };
    driver.Hold({Key::W}, 5, look);
    driver.Hold({}, 1.5, look);
    return longest;
}

// Each map is tested with the edition's smallest, largest, longest and fastest vehicle; one vehicle may be several of these. If an edition
// isn't listed, it is tested with all. Under the sanitizers, one vehicle is enough for a map.
std::vector<std::pair<std::string, int>> Pairs() {
    const std::map<std::string, std::vector<int>> extremes{{"drovane", {14, 12, 8}},  {"quillon", {1, 3, 21, 8}},
                                                           {"pemzik", {18, 17, 8}},   {"yselle", {19, 10, 8}},
                                                           {"nortage", {20, 12, 11}}, {"zentrik", {12, 18, 21, 7}}};
    const auto listed = extremes.find(std::filesystem::path(PACKED_CONTENT).filename());
    std::vector<std::pair<std::string, int>> pairs;
    for (const std::string& map : Maps())
        for (int id : all || listed == extremes.end() ? Vehicles() : listed->second)
            if (pairs.empty() || pairs.back().first != map || !underSanitizers) pairs.emplace_back(map, id);
    return pairs;
}

struct MapCollision : testing::TestWithParam<std::pair<std::string, int>> {
    static Box BoundsOf(const SceneObject& thing) {
        Box bounds;
        for (const auto& part : thing.GetBelow<Collider>())
            if (!part->trigger && part->object.layer != Layers::Named("Terrain")) bounds.Hold(part->Bounds());
        return bounds;
    }

    // Finds ground with room for a vehicle, perhaps down a bank, from which nothing else is in the way.
    static std::optional<Vec3> StartOf(const Box& thing, Quat course) {
        static const uint32_t terrain = Layers::Mask({"Terrain"}), obstacles = Layers::Mask({"Default", "OutOfMap"});
        const Vec3 middle = thing.Centre(), half = thing.Size() / 2;
        const float reach = std::max(half.x, half.z), runUp = 13 + reach;
        const Vec3 above = Vec3{middle.x, thing.min.y + 8, middle.z} - course.Forward() * runUp;
        const auto ground = Physics::Ray(above, -Vec3::Up, 20, terrain);
        if (!ground || ground.normal.y < 0.8f) return {};
        const Vec3 start = ground.point + Vec3::Up * 2, way = Vec3{middle.x, thing.min.y + 2, middle.z} - start;
        if (!Physics::InSphere(start, 3, obstacles, Physics::Triggers::Ignored).empty()) return {};
        if (Physics::SphereSweep(start, 1, way, way.Length() - reach * 1.5f - 2, obstacles, Physics::Triggers::Ignored)) return {};
        return ground.point;
    }
};
INSTANTIATE_TEST_SUITE_P(Maps, MapCollision, testing::ValuesIn(Pairs()),
                         [](const auto& pair) { return pair.param.first + "_" + std::to_string(pair.param.second); });

// Each vehicle, on a plain high above a map.
struct Collision : testing::TestWithParam<int> {
    static constexpr Vec3 plain{0, 500, 0};

    static Ref<SceneObject> Box(const char* layer, const Pose& pose, Vec3 size) {
        const auto box = SceneObject::Create("Box");
        box->layer = Layers::Named(layer);
        box->pose = {plain + pose.position, pose.rotation};
        box->Add<BoxCollider>()->size = size;
        return box;
    }
};
INSTANTIATE_TEST_SUITE_P(Vehicles, Collision, testing::ValuesIn(Vehicles()), testing::PrintToStringParamName());
}

TEST_P(MapCollision, NothingOverturnsOrHoldsAVehicle) {
    const Driver driver(GetParam().first, GetParam().second);
    const auto things = Scenes::Find("Things");
    ASSERT_TRUE(things);

    std::set<std::string> kinds;
    int drives = 0;
    for (const auto& thing : things->Children()) {
        const Box bounds = BoundsOf(*thing);
        const std::string kind = thing->name.substr(0, thing->name.find_first_of("0123456789"));
        if (bounds.Empty()) continue;
        for (float course = 0; course < 360 && (all || !kinds.contains(kind)); course += 22.5f) {
            const auto start = StartOf(bounds, Quat::Euler(0, course, 0));
            if (!start) continue;
            kinds.insert(kind);
            for (float aside : {0.f, 0.9f}) {  // metres: head on, or askew by 9 degrees from there
                const Quat rotation = Quat::Euler(0, course - aside * 10, 0);
                ++drives;
                EXPECT_LE(LiesFor(driver, {*start + Vec3::Up * 0.5f + rotation.Right() * aside, rotation}), patience)
                    << "driven into " << thing->name << " on course " << course << ", " << aside << " m aside";
            }
        }
    }
    EXPECT_GT(drives, 10);
}

// The vehicle's nose is up already when it meets the tree, and must not rise further.
TEST_P(Collision, ATreeOnABankIsNotClimbed) {
    const Driver driver(Maps().front(), GetParam());
    Box("Terrain", {{0, -1, 0}}, {100, 2, 100});
    Box("Terrain", {{0, 0, 20}, Quat::Euler(-28, 0, 0)}, {40, 2, 30});
    Box("Terrain", {{0, 6.8f, 62}}, {100, 2, 60});  // on which it drives on
    Templates::Load("Scenery/Oak")->Copy(Pose{plain + Vec3{0, 5, 28}});
    for (float aside : {0.f, 0.9f}) {
        EXPECT_LT(LiesFor(driver, {plain + Vec3{aside, 0.5f, -10}, {}}), 0.6) << aside << " m aside";  // a fast vehicle jumps there
        EXPECT_GT(driver.vehicle->object.Position().z, 15);
    }
}

// Players who hold the throttle get past anything that is in the way of only a part of their vehicle's nose, and along each wall that
// they meet askew.
TEST_P(Collision, PlayersWhoHoldTheThrottleDriveOn) {
    const Driver driver(Maps().front(), GetParam());
    Box("Terrain", {{0, -1, 0}}, {400, 2, 400});
    const auto comesTo = [&](double seconds) {
        driver.vehicle->MakeRespawn(plain + Vec3::Up * 0.3f, {}, /*restoreLife=*/true);
        driver.Hold({Key::W}, seconds);
        return driver.vehicle->object.Position() - plain;
    };
    const auto goesOn = [&] {  // metres in the next second
        const Vec3 from = driver.vehicle->object.Position();
        driver.Hold({Key::W}, 1);
        return Distance(driver.vehicle->object.Position(), from);
    };
    comesTo(4);
    const float open = goesOn();
    float halfWidth = 0;
    for (const auto& part : driver.vehicle->boundColliders)
        halfWidth = std::max(halfWidth, part->Bounds().max.x - driver.vehicle->object.Position().x);

    for (float side : {-1.f, 1.f}) {
        for (float reach : {0.3f, halfWidth})  // a corner of its nose, and half of it
            for (Vec3 size : {Vec3{0.3f, 3, 0.3f}, Vec3{6, 3, 0.6f}, Vec3{3, 2, 6}}) {
                for (float ahead : {12.f, 12.1f}) {  // it meets the corner in the middle of a step, or at its end
                    const auto thing = Box("Default", {{side * (halfWidth - reach + size.x / 2), 1, ahead}}, size);
                    EXPECT_GT(comesTo(6).z, 20) << "behind a thing of " << size.x << " m, " << reach << " m before it, on side " << side;
                    thing->Destroy();
                }
            }
        // The vehicle stops at what it meets squarely and can't get round. Steering frees it, both at a wall that ends nearby and at
        // a long one.
        for (float width : {9.f, 120.f}) {
            const auto wall = Box("Default", {{1.5f, 1, 14}}, {width, 5, 1});
            const Vec3 from = comesTo(3.5);
            driver.Hold({Key::W, side < 0 ? Key::A : Key::D}, 2.2);
            EXPECT_GT(Distance(driver.vehicle->object.Position() - plain, from), 4)
                << "steering off " << width << " m of wall to side " << side;
            wall->Destroy();
        }
        // Steering also frees it from a corner, slowly, because it has to back first, and from between two walls that converge. Both walls
        // end at x, 18 m ahead.
        for (const auto& [x, one, other] : {std::tuple{0.f, 45.f, -45.f}, {-side * (halfWidth + 0.6f), 0.f, side * -45}}) {
            std::vector<Ref<SceneObject>> walls;
            for (const Quat along : {Quat::Euler(0, one, 0), Quat::Euler(0, other, 0)})
                walls.push_back(Box("Default", {Vec3{x, 1, 18} - along.Forward() * 14, along}, {1, 5, 29}));
            const Vec3 corner = comesTo(3.5);
            driver.Hold({Key::W, side < 0 ? Key::A : Key::D}, 5);
            EXPECT_GT(Distance(driver.vehicle->object.Position() - plain, corner), 2)
                << "steering out between walls at " << one << " and " << other << " degrees to side " << side;
            for (const auto& wall : walls) wall->Destroy();
        }
        // In an arena, each next part of the wall turns against the vehicle. This wall has a radius of 72 m, and the vehicle meets it
        // after 14 m.
        for (float angle : {20.f, 45.f, 70.f}) {
            const Quat turn = Quat::Euler(0, side * (90 - angle), 0);
            std::vector<Ref<SceneObject>> ring;
            for (int part = 0; part < 24; ++part) {
                const Quat out = Quat::Euler(0, 15.f * float(part), 0) * turn;
                ring.push_back(Box("Default", {Vec3{0, 1, 14} + out.Forward() * 72 - turn.Forward() * 71, out}, {19.4f, 5, 1.6f}));
            }
            comesTo(6);
            EXPECT_GT(goesOn(), open / 3) << "along a round wall that it met at " << angle << " degrees, on side " << side;
            for (const auto& part : ring) part->Destroy();
        }
    }
}

// Players who drive at an enemy keep their gun on it, and those who only graze it get past.
TEST_P(Collision, AnotherVehicleTurnsNobodyOffCourse) {
    const Driver driver(Maps().front(), GetParam());
    Box("Terrain", {{0, -1, 0}}, {400, 2, 400});
    const Pose place{plain + Vec3{0, 0.3f, 16}};
    const Guest enemy(1, place.position);
    const auto stays = [&] { enemy.Tell(place); };
    driver.Hold({}, 1, stays);
    float width = 0;
    for (const auto& part : enemy.vehicle->boundColliders) width = std::max(width, part->Bounds().Size().x);

    const auto& me = driver.vehicle;
    for (float aside : {-0.5f, 0.f, 0.5f, width - 0.3f}) {
        me->MakeRespawn(plain + Vec3{aside, 0.3f, 0}, {}, /*restoreLife=*/true);
        driver.Hold({Key::W}, 6, stays);
        const bool grazes = aside > 1;
        EXPECT_EQ(me->Target() == enemy.vehicle, !grazes) << aside << " m aside";
        EXPECT_EQ(me->object.Position().z > place.position.z + 4, grazes) << aside << " m aside";
        EXPECT_LT(Angle(me->object.Rotation().Forward(), Vec3::Forward), grazes ? 30 : 10) << aside << " m aside";
    }
}

TEST_P(Collision, AnOverturnedVehicleIsTurnedBackWhateverItTouches) {
    const Driver driver(Maps().front(), GetParam());
    Box("Terrain", {{0, -1, 0}}, {100, 2, 100});
    Box("Default", {{30, 3, 0}}, {1, 6, 20});
    for (float x : {0.f, 27.f})  // in the open, and at a wall
        for (Vec3 angles : {Vec3{0, 0, 90}, {0, 0, 178}, {90, 0, 0}, {-90, 90, 0}, {-90, 0, 0}, {170, 0, 10}}) {
            driver.vehicle->MakeRespawn(plain + Vec3{x, 4, 0}, Quat::Euler(angles), /*restoreLife=*/true);
            driver.Hold({Key::W}, 3.5);
            EXPECT_GT(driver.vehicle->object.Rotation().Up().y, 0.8f) << x << ": " << angles.x << " " << angles.y << " " << angles.z;
        }
}
