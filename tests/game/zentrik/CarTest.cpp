#include <gtest/gtest.h>

#include <cstdlib>
#include <set>

#include "engine/device/Log.h"
#include "engine/drawing/scene/Camera.h"
#include "engine/drawing/scene/MeshRenderer.h"
#include "engine/math/Maths.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/BoxCollider.h"
#include "game/battle/connection/GameManager.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/course/SpawnPoints.h"
#include "game/hud/cameras/CameraObstacleController.h"
#include "game/hud/cameras/CarCamera.h"
#include "game/vehicles/cars/CarController.h"
#include "game/vehicles/shells/Shell.h"
#include "harness/Driver.h"
#include "harness/Guest.h"

namespace {
// The player's car on the desert track, and a flat roof above all of it to try things on.
struct Track : Driver, testing::TestWithParam<int> {
    static constexpr float roof = 60;

    Track() : Driver("scnb_zk_arizona", GetParam()) {
        const auto flat = SceneObject::Create("Roof");
        flat->layer = Layers::Named("Terrain");
        flat->pose.position.y = roof - 1;
        flat->Add<BoxCollider>()->size = {280, 2, 280};
        Put({0, roof + 0.3f, -110});
    }

    void Put(Vec3 place, Quat rotation = {}) const {
        car->MakeRespawn(place, rotation, /*restoreLife=*/true);
        Hold({}, 1);
    }
    // Returns the largest angle between the car's heading and its movement, in degrees.
    float Slide(const std::vector<Key>& keys, double seconds) const {
        float most = 0;
        Hold(keys, seconds, [&] { most = std::max(most, Angle(car->LocalVelocity(), Vec3::Forward)); });
        return most;
    }
    float Upright() const { return car->object.Rotation().Up().y; }

    Ref<CarController> car = vehicle.As<CarController>();
};
using Cars = Track;
struct Car : Track {};

struct ShotCounter : Component {
    void WhenWoken() override { Dispatcher::Subscribe(EventId::MyTankShots, this, &ShotCounter::Count); }
    void Count(const AboutWeapon& shot) { ++(shot.shellType == GunShellInfo::ShellType::Usual ? bullets : rockets); }
    int bullets = 0, rockets = 0;
};
}

// One car of each type; 13 is also as wide as the narrowest gap of this track.
INSTANTIATE_TEST_SUITE_P(All, Cars, testing::Values(1, 6, 13, 15));
INSTANTIATE_TEST_SUITE_P(First, Car, testing::Values(1));

TEST_P(Cars, GripInABendAndSlideOnTheHandBrake) {
    Hold({Key::W}, 3.5);
    EXPECT_NEAR(car->LocalVelocity().z, car->MaxSpeed(), 1);
    const Vec3 camera = car->object.World().PointInside(Camera::Main()->object.Position());
    EXPECT_TRUE(camera.z < -6 && camera.z > -14 && std::abs(camera.x) < 0.5f) << camera.z;
    EXPECT_LT(Slide({Key::W, Key::D}, 1), 18);

    Hold({Key::W}, 1);
    const Vec3 before = car->object.Rotation().Forward();
    EXPECT_GT(Slide({Key::W, Key::A, Key::LeftShift}, 1), 40);
    EXPECT_GT(Angle(before, car->object.Rotation().Forward()), 70);
    EXPECT_GT(Upright(), 0.98f);

    // S first brakes the car, then backs it, more slowly than it drives ahead.
    Hold({Key::S}, 0.2);
    EXPECT_TRUE(car->IsBraking());
    Hold({Key::S}, 4.5);
    EXPECT_NEAR(car->LocalVelocity().z, -car->MaxSpeed() * car->backwardsRatio, 1);

    Hold({}, 6);
    const Vec3 rest = car->object.Position();
    Hold({}, 2, [&] { EXPECT_LT(Distance(rest, car->object.Position()), 0.01f); });
}

TEST_P(Cars, ComeBackOntoTheirWheelsHoweverTheyLand) {
    for (Vec3 angles : {Vec3{0, 0, 90}, Vec3{0, 0, 178}, Vec3{90, 0, 0}, Vec3{-90, 0, 0}, Vec3{170, 0, 10}}) {
        Put({0, roof + 4, 0}, Quat::Euler(angles));
        Hold({}, 4);
        EXPECT_TRUE(Upright() > 0.99f && car->IsOnGround()) << angles.x << " " << angles.z << ": " << Upright();
    }
}

// No control of the cars' screen leads there yet, and ChangeZoomState alone only narrows the view.
TEST_P(Car, IsSeenFromItsGunInZoom) {
    struct Zoom : CarCamera {  // may access what the camera keeps protected
        static void Enter(CarCamera& camera) { camera.*(&Zoom::currentState) = &(camera.*(&Zoom::zoomedState)); }
    };
    const auto camera = CarCamera::Instance;
    const auto toggle = [&] {
        Dispatcher::Send(EventId::ChangeZoomState);
        Hold({}, 0.5, [&] { camera->SetFOV(); });  // in zoom the camera itself doesn't call it
        return Camera::Main()->fieldOfView;
    };
    EXPECT_EQ(toggle(), camera->ZoomedCamFOV());
    EXPECT_FALSE(camera->IsZoomed());

    Zoom::Enter(*camera);
    Hold({Key::W, Key::D}, 1);
    const Pose gun = car->ShotPoint()->World();
    EXPECT_LT(Distance(camera->object.Position(), gun.position), 0.5f);
    EXPECT_NEAR(DeltaAngle(camera->object.Rotation().EulerAngles().y, gun.rotation.EulerAngles().y), 0, 2);
    EXPECT_EQ(toggle(), camera->DefaultCamFOV());

    Put({0, roof + 0.3f, 0});
    EXPECT_FALSE(camera->IsZoomed());
}

// A car counts its contacts with the ground. If one got lost when the car is destroyed, it would drive through the air, or have no
// grip, for good.
TEST_P(Car, KnowsTheGroundAfterItsDeath) {
    Hold({Key::W}, 1);
    car->Explode();
    Hold({}, 0.5);
    car->MakeRespawn({0, roof + 5, 0}, {}, /*restoreLife=*/true);
    Hold({}, 0.1);
    EXPECT_FALSE(car->IsOnGround());
    Hold({Key::W}, 2);
    EXPECT_TRUE(car->IsOnGround());
    Put({0, roof + 100, 0});
    EXPECT_FALSE(car->IsOnGround());
}

TEST_P(Car, IsNotIdleWhileItBacksUp) {
    GameData::maxInactivityTime = 3;
    Put({0, roof + 0.3f, 110});
    Hold({Key::S}, 4);
    EXPECT_TRUE(BattleController::PlayerInBattle());
}

TEST_P(Car, DrivesOffARockThatHoldsTwoOfItsWheels) {
    const auto rock = SceneObject::Create("Rock");
    rock->pose.position = {1, roof, 0};
    rock->Add<BoxCollider>()->size = {1, 0.6f, 5};
    Put({0, roof + 0.5f, 0});
    Hold({Key::W}, 3);
    EXPECT_GT(car->object.Position().z, 10);
}

TEST_P(Cars, GatherSpeedWhenWhatHeldThemIsGone) {
    const auto wall = SceneObject::Create("Wall");
    wall->pose.position = {0, roof + 2, 0};
    wall->Add<BoxCollider>()->size = {60, 4, 1};
    Put({0, roof + 0.3f, -4});

    float speed = 0, leap = 0;
    const double opens = Now::time + 3;
    Hold({Key::W}, 5, [&] {
        if (wall && Now::time > opens) wall->Destroy();
        leap = std::max(leap, car->LocalVelocity().z - std::exchange(speed, car->LocalVelocity().z));
    });
    EXPECT_LT(leap, 6);  // metres a second in a frame
    EXPECT_GT(speed, car->MaxSpeed() - 1);
}

TEST_P(Cars, HopOutOfACornerThatTheyHaveFallenInto) {
    for (Vec3 size : {Vec3{12, 6, 0.9f}, Vec3{0.9f, 6, 12}}) {
        const auto wall = SceneObject::Create("Wall");
        wall->pose.position = {size.x / 2, roof, size.z / 2};
        wall->Add<BoxCollider>()->size = size;
    }
    for (const Pose& fall : {Pose{{2, roof + 6, 1.5f}, Quat::Euler(-60, 0, -40)}, Pose{{1, roof + 6, 0}, Quat::Euler(0, 20, 20)}}) {
        Put(fall.position, fall.rotation);
        Hold({}, 0.5);
        EXPECT_TRUE(ComesFree()) << Upright();
    }
}

// The car drives blindly over the ramps, into walls and down into the gorge. Backing and steering must always free it. RUNS=60 makes it
// a fine search.
TEST_P(Cars, AreNeverHeldByTheTrack) {
    std::mt19937 dice(GetParam());
    constexpr float enough = 1.5f;  // metres in one turn; a car that moves farther isn't held
    // Straight ahead twice as often as each of the others.
    const std::vector<Key> ways[] = {{Key::W}, {Key::W}, {Key::A}, {Key::D}, {Key::D, Key::LeftShift}};
    const char* runs = std::getenv("RUNS");
    for (int run = 0; run < (runs ? std::atoi(runs) : 3); ++run) {
        const Pose start = SpawnPoints::instance->GetRandomPointForced(car);
        Put(start.position, start.rotation);
        for (int turn = 0; turn < 12; ++turn) {
            if (Drive(ways[dice() % std::size(ways)], 1.5) > enough || ComesFree()) continue;
            const Vec3 place = car->object.Position();
            ADD_FAILURE() << "held at " << place.x << "," << place.y << "," << place.z << ", upright " << Upright() << ", on the ground "
                          << car->IsOnGround();
            break;
        }
    }
}

TEST_P(Car, FiresItsGunByItselfNearbyAndOneRocketEachReload) {
    const auto shots = SceneObject::Create("Shots")->Add<ShotCounter>();
    const Guest enemy(/*player=*/1, {0, roof, -40});  // 70 m before the car
    enemy.vehicle->MaxArmor(100000);
    enemy.vehicle->Armor(100000);
    Hold({}, 1.5);
    EXPECT_TRUE(car->TargetAimed());
    EXPECT_EQ(shots->bullets, 0) << "the gun waits until the enemy is within 60 m";

    enemy.Tell({{0, roof, -70}, {}});
    Hold({}, 2);
    EXPECT_GT(shots->bullets, 5);
    EXPECT_GT(car->WeaponReloadingProgress(), 0);
    EXPECT_LT(enemy.vehicle->Armor(), 100000);

    // Space is held for 4 s, and the next rocket takes longer to be loaded.
    Hold({Key::Space}, 4);
    EXPECT_EQ(shots->rockets, 1);
}

TEST_P(Car, FiresHarderForEachSmallGainOfDamage) {
    const Guest enemy(/*player=*/1, {0, roof, -70});
    enemy.vehicle->MaxArmor(100000);
    enemy.vehicle->Armor(100000);
    GameManager::mainVehicleParameters[VehicleInfo::VehicleParameter::Damage] = float(car->Attack()) + 0.5f;
    std::set<int> strengths;
    Hold({}, 2, [&] {
        for (const auto& shell : Scenes::FindAll<Shell>())
            if (shell->object.Shown()) strengths.insert(shell->Damage);
    });
    EXPECT_EQ(strengths, std::set({car->Attack(), car->Attack() + 1})) << "half of its shots have the whole point";
}

TEST_P(Car, RentsNoWeaponThatIsWeakerThanItsOwnRocket) {
    // The most hits of one use, by the consumable's id: mine, machine gun, grenades, missile.
    const std::map<int, int> hits = {{4, 1}, {5, 33}, {8, 3}, {9, 1}};
    const int machineGun = 5;
    car->data->newbie = false;  // hits on beginners count half
    for (const Json& weapon : Catalogue("consumables")) {
        const auto count = hits.find(weapon.at("id"));
        if (count == hits.end()) continue;
        const Json& item = weapon.at("item");
        const int strength = item.at("parameter") == "RocketDamage" ? car->RocketAttack() : car->Attack();
        const int power = TruncateToInt(item.at("value").get<float>() * strength);
        int damage = 0;  // the machine gun's bullets hurt like the gun's, and each loses the fraction of a point
        for (int hit = 0; hit < count->second; ++hit)
            damage += count->first == machineGun ? car->CalcDamage(power, /*critHit=*/false) : power;
        // At least a fifth more than a rocket, which costs nothing.
        EXPECT_GT(damage, 1.2 * GameData::normDamageRatio * car->RocketAttack()) << weapon.at("name");
    }
}

// Players can hardly tap for less than a tenth of a second, so such a tap must not turn the gun past an enemy's car.
TEST_P(Car, TurnsItsGunByTapsNearEnoughToAnEnemy) {
    const auto yaw = [&] { return DeltaAngle(0, car->Turret()->pose.rotation.EulerAngles().y); };
    const Guest enemy(/*player=*/1, {0, roof, -70});
    enemy.vehicle->MaxArmor(100000);
    enemy.vehicle->Armor(100000);
    Hold({Key::E}, 0.1);
    EXPECT_NEAR(yaw(), 2, 1);
    Hold({Key::Q}, 0.1);
    EXPECT_NEAR(yaw(), 0, 0.3f);
    Hold({Key::E}, 1);
    EXPECT_GT(yaw(), 0.85f * car->TurretRotationSpeed());
    EXPECT_FALSE(car->TargetAimed());

    Hold({Key::Q}, 1);
    for (const auto& [aside, isAimed] : {std::pair{3.f, true}, {8.f, false}}) {
        enemy.Tell({{aside, roof, -70}, {}});
        Hold({}, 1.5);
        EXPECT_EQ(car->TargetAimed(), isAimed) << aside << " m";
    }
}

TEST_P(Car, OfAnotherPlayerShowsItsShotsAndNoImpossibleOnes) {
    const Guest other(/*player=*/1, {30, roof, 0});
    const int owner = other.vehicle->data->playerId;
    const auto flying = [] { return std::ranges::count_if(Scenes::FindAll<Shell>(), [](auto& shell) { return shell->object.Shown(); }); };
    const auto mostFlying = [&] {
        long most = 0;
        Hold({}, 3, [&] { most = std::max(most, flying()); });
        return most;
    };
    Hold({}, 1);
    Dispatcher::Send(EventId::StartBurstAimedFire, AimedBurst{owner, GunShellInfo::ShellType(99)});
    Dispatcher::Send(EventId::SecondaryWeaponUsed, SecondaryShot{owner, GunShellInfo::ShellType(99), /*targetId=*/-1});
    EXPECT_EQ(mostFlying(), 0);

    for (int shot = 0; shot < 2; ++shot) {
        Dispatcher::Send(EventId::StartBurstAimedFire, AimedBurst{owner});
        EXPECT_FALSE(car->Burst()) << "only the other's car fires";
        Dispatcher::Send(EventId::StopBurstFire, BurstFire{owner});
        Hold({}, 0.05);
    }
    EXPECT_EQ(mostFlying(), 2) << "also one that is heard before the gun has reloaded here";

    // Without a target its rocket ends where it does for its owner, wherever the turret points here.
    const Vec3 end{0, roof + 1, 40};
    float missedBy = INFINITY;
    Dispatcher::Send(EventId::SecondaryWeaponUsed, SecondaryShot{owner, GunShellInfo::ShellType::Missile_Med, /*targetId=*/-1, end});
    Hold({}, 3, [&] {
        for (const auto& shell : Scenes::FindAll<Shell>())
            if (shell->object.Shown()) missedBy = std::min(missedBy, Distance(shell->object.Position(), end));
    });
    EXPECT_LT(missedBy, 3);
}

TEST_P(Car, OfAnotherPlayerSteersAsItIsSeenToDrive) {
    Pose place{{30, roof, 0}};
    const Guest other(/*player=*/1, place.position);
    const auto steering = other.vehicle->object.Child("Body/Wheels/SteeringWrapper_FrontLeft");
    for (auto [speed, turn, steered] :
         {std::array{6.f, 40.f, 17.f}, {6.f, 0.f, 0.f}, {-6.f, 40.f, -17.f}}) {  // metres and degrees a second
        float yaw = 0;
        Hold({}, 2, [&] {
            place.rotation = Quat::Euler(0, yaw += turn / 60, 0);
            place.position += place.rotation.Forward() * (speed / 60);
            if (Now::frame % 6 == 0) other.Tell(place, place.rotation.Forward() * speed);
        });
        EXPECT_NEAR(DeltaAngle(0, steering->pose.rotation.EulerAngles().y), steered, 2);
    }
}

TEST_P(Car, SeesThroughTheNamedThingsThatTouchItsCamera) {
    const auto thing = [](const char* name) {
        const auto made = SceneObject::Create(name);
        made->pose.position = {0, roof + 20, 0};
        made->Add<BoxCollider>();
        return made->Add<MeshRenderer>();
    };
    const auto lamp = thing("Lamp7"), wall = thing("Wall");
    const auto eye = SceneObject::Create("Eye");
    eye->pose.position = lamp->object.Position();
    eye->Add<CameraObstacleController>()->hideOnlyNameContains = {"Lamp"};
    Hold({}, 0.1);
    EXPECT_TRUE(!lamp->Enabled() && wall->Enabled());
    eye->pose.position.x = 9;
    Hold({}, 0.1);
    EXPECT_TRUE(lamp->Enabled());
}
