#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/drawing/scene/ParticleSystem.h"
#include "engine/input/InputScript.h"
#include "engine/math/Maths.h"
#include "engine/objects/Scenes.h"
#include "game/battle/bonuses/BonusDispatcher.h"
#include "game/battle/bonuses/BonusItem.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/foundation/tools/Format.h"
#include "game/foundation/tools/Json.h"
#include "game/hud/controls/JoystickManager.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/peers/Shots.h"
#include "game/progress/achievements/AchievementRecord.h"
#include "game/sound/AudioDispatcher.h"
#include "game/vehicles/consumables/AirMineHVR.h"
#include "game/vehicles/consumables/BattleConsumable.h"
#include "game/vehicles/consumables/ConsumableInfo.h"
#include "game/vehicles/flying/AircraftController.h"
#include "game/vehicles/shells/SACLOSMissile.h"
#include "game/vehicles/shells/ShellPoolManager.h"
#include "game/world/map/Map.h"
#include "harness/Guest.h"
#include "tests/game/battle/FlightTest.h"

namespace {
using ShellType = GunShellInfo::ShellType;
constexpr Vec3 clearLane{0, 400, -900};  // two kilometres of free air to the north

// The player alone over the islands.
struct Aircraft : FlightTest<AircraftController> {
    explicit Aircraft(int bots = 0) : FlightTest("scnb_hv_island", bots) {}
};

// The player with two enemies that do nothing but keep their places relative to the player's plane.
struct Dogfight : Aircraft {
    Dogfight() : Aircraft(2) {
        const auto isInPlay = [](auto& entry) { return entry.second->IsInitialized() && entry.second->IsAvailable(); };
        while (std::ranges::count_if(BattleController::allVehicles, isInPlay) < 3) BattleFrame();
        for (auto& [id, vehicle] : BattleController::allVehicles) {
            if (!vehicle->IsBot()) continue;
            enemies.push_back(vehicle);
            vehicle->Enabled(false);
            vehicle->StopRoutines();
            vehicle->rb->kinematic = true;
            vehicle->MaxArmor(100'000);
            vehicle->Armor(100'000);
        }
        for (const auto type : {ShellType::Usual, ShellType::Missile_SACLOS}) LoadShell(type);
        Put(clearLane);
        Keep(0.1, behind, behind);
    }
    void Keep(double seconds, Vec3 first, Vec3 second) {
        const auto place = [&] {
            for (int i : {0, 1}) {
                enemies[i]->object.World({ship->object.World().Point(i == 0 ? first : second), ship->object.Rotation()});
                enemies[i]->rb->Velocity(ship->Velocity());
            }
        };
        place();
        Fly(seconds, place);
    }
    int Lost(int enemy) const { return enemies[enemy]->MaxArmor() - enemies[enemy]->Armor(); }
    Ref<SACLOSMissile> Missile() const { return Shell::SelectFirstShellOrDefault<SACLOSMissile>(ship->data->playerId); }
    void PressFire(Vec3 first, Vec3 second) {
        for (auto kind : {RawEvent::Kind::KeyDown, RawEvent::Kind::KeyUp}) {
            RawInput::Take({kind, int(Key::Space), {}, {}});
            Keep(0.05, first, second);
        }
    }

    static constexpr Vec3 behind{0, 0, -200};
    std::vector<Ref<VehicleController>> enemies;
};

struct HitCounter : Component {
    void WhenWoken() override { Dispatcher::Subscribe(EventId::ShellHit, this, &HitCounter::Count); }
    void Count(const TakenHit& hit) {
        damage += hit.damage;
        hits += hit.hits;
    }
    float damage = 0, hits = 0;
};
}

TEST_F(Aircraft, FliesStraightByItselfAndGoesWhereTheKeysPoint) {
    Put(clearLane);
    Fly(2);
    EXPECT_LT(Distance(ship->object.Position(), clearLane + Vec3::Forward * 2 * ship->minSpeed), 5);
    Hold({Key::W}, 5);
    EXPECT_NEAR(ship->Velocity().z, ship->MaxSpeed(), 1);

    Hold({Key::Right}, 1.2);
    EXPECT_LT(ship->shipTransform->Rotation().Right().y, -0.5f) << "it banks into the turn";
    const auto trailingEdge = [&](const char* surface) {
        const auto part = ship->Body()->Child(surface);
        return part->pose.rotation * -Vec3::Forward;
    };
    EXPECT_GT(trailingEdge("AileronRight").y, 0.4f);
    EXPECT_LT(trailingEdge("AileronLeft").y, -0.4f);
    EXPECT_GT(trailingEdge("Rudder").x, 0.4f);
    Fly(0.8);
    const Vec3 course = Nose();
    EXPECT_GT(course.x, 0.7f);
    Fly(1);
    EXPECT_LT(Angle(Nose(), course), 0.2f) << "it has stopped turning";

    Hold({Key::Up}, 0.6);
    EXPECT_GT(Nose().y, 0.2f);
    EXPECT_GT(trailingEdge("Elevator").y, 0.3f);

    // A gamepad's left stick does the same.
    Put(clearLane);
    const auto push = [](float up) { RawInput::Take({RawEvent::Kind::PadAxis, 1, {up, 0}, {}}); };
    push(1), Fly(0.6), push(0);
    EXPECT_GT(Nose().y, 0.2f);
}

TEST_F(Aircraft, OthersSeeItBankIntoItsTurn) {
    const Guest guest(2, clearLane);
    float course = 0;
    Fly(2, [&] { guest.Tell({clearLane, Quat::Euler(0, ++course, 0)}); });
    EXPECT_LT(guest.vehicle->Body()->Rotation().Right().y, -0.5f);
}

TEST_F(Aircraft, LevelsItsWingsUnlessItIsSteep) {
    for (const auto [pitch, keptRoll] : {std::pair{-60.f, 0.f}, {-84.f, 80.f}}) {
        Put(clearLane, Quat::Euler(pitch, 0, 80));
        const Vec3 course = Nose();
        Fly(2);
        EXPECT_NEAR(DeltaAngle(0, ship->object.Rotation().EulerAngles().z), keptRoll, 1.5) << pitch;
        EXPECT_LT(Angle(Nose(), course), 0.5f);
    }
}

TEST_F(Aircraft, ClimbsOnThroughATurnToEitherSide) {
    for (const Key side : {Key::Left, Key::Right}) {
        Put(clearLane, Quat::Euler(-30, 0, 0));
        Fly(0.3);
        Hold({side}, 2.5);
        EXPECT_GT(Nose().y, 0.3f);
        EXPECT_LT(Nose().z, -0.3f) << "it has turned about";
    }
}

// Planes are drawn larger from afar. When the camera jumps near, that must end in the same frame.
TEST_F(Aircraft, HasItsOwnSizeWhereTheCameraJumpsToIt) {
    const Vec3 size = ship->Body()->pose.scale;
    Put(clearLane);
    BattleFrame();
    EXPECT_EQ(ship->Body()->pose.scale, size);
}

TEST_F(Aircraft, IsSteeredByTiltBeyondTheDeadZone) {
    ProfileInfo::controlOption = int(DeviceSettings::ControlOption::gyroscope);
    const Vec3 level = ProfileInfo::initialAcceleration = {0, -0.6f, -0.8f};
    const float sideways = JoystickManager::Instance->horizontalGyroQualifier, upright = JoystickManager::Instance->verticalGyroQualifier;
    const auto pitched = [&](float degrees) { return Quat::AngleAxis(degrees, Vec3::Right) * level; };
    // Tilt is counted in whole ninetieths: up and down these are degrees, sideways they are parts of gravity. Less than 0.15 is in
    // the dead zone.
    const std::pair<Vec3, Vec2> cases[] = {
        {level, {0, 0}},       {level + Vec3::Right * 0.14f, {0, 0}}, {level - Vec3::Right * 0.5f, {-0.5f * sideways, 0}},
        {pitched(12), {0, 0}}, {pitched(30.5f), {0, upright / 3}},    {pitched(-45.5f), {0, -upright / 2}},
    };
    for (const auto& [felt, axes] : cases) {
        InputScript(Format("0 tilt {0} {1} {2}", felt.x, felt.y, felt.z), "tilt").Play(0);
        EXPECT_NEAR(ship->XAxisControl(), axes.x, 0.001) << felt.x;
        EXPECT_NEAR(ship->YAxisControl(), axes.y, 0.001) << felt.y;
    }

    // Tilt may ask for more than the 35 degrees that a control surface can turn.
    Put(clearLane);
    RawInput::Acceleration(level + Vec3::Right);
    Fly(1);
    EXPECT_NEAR(Angle(ship->Body()->Child("Rudder")->pose.rotation, Quat{}), 35, 0.5);
}

// The settings are there before the battle begins.
struct TiltChosen {
    TiltChosen() {
        ProfileInfo::controlOption = int(DeviceSettings::ControlOption::gyroscope);
        RawInput::Acceleration({0, -0.6f, -0.8f});
    }
};
struct UncalibratedAircraft : TiltChosen, Aircraft {};

TEST_F(UncalibratedAircraft, TakesForLevelHowTheDeviceIsHeldAsTheBattleBegins) {
    EXPECT_EQ(ship->YAxisControl(), 0);
    RawInput::Acceleration({0, 0, -1});
    EXPECT_GT(ship->YAxisControl(), 0.3f);
}

TEST_F(Aircraft, NeitherSeaNorLandLetsItThroughOrKeepsIt) {
    ship->minSpeed = ship->MaxSpeed() * 2;  // with every boost
    ship->MaxSpeedPure(ship->MaxSpeedPure() * 2);
    const std::pair<Vec3, Vec3> dives[] = {
        {{-300, 80, 900}, {89, 0, 0}},  {{-300, 40, 900}, {25, 90, 0}}, {{70, 120, 60}, {89, 0, 0}},     {{70, 60, -100}, {20, 0, 170}},
        {{300, 120, 640}, {0, 90, 0}},  {{780, 400, 640}, {80, 0, 40}}, {{-620, 70, -300}, {0, 180, 0}}, {{-620, 300, -700}, {60, 30, 0}},
        {{-740, 130, 172}, {80, 0, 0}},  // to the foot of a rock in the sea
    };
    for (const auto& [from, angles] : dives) {
        Put(from, Quat::Euler(angles));
        float lowest = INFINITY;
        Fly(6, [&] {
            const Vec3 at = ship->object.Position();
            lowest = std::min(lowest, at.y - Physics::Ray({at.x, 1000, at.z}, -Vec3::Up, 2000, Layers::Mask({"Terrain"})).point.y);
        });
        SCOPED_TRACE(Format("from {0}, {1}, {2}", from.x, from.y, from.z));
        EXPECT_LT(lowest, 30) << "the dive is meant to meet the ground";
        EXPECT_GT(lowest, 0);
        const Vec3 before = ship->object.Position();
        Fly(1);
        EXPECT_GT(Distance(before, ship->object.Position()), ship->minSpeed / 2) << "it flies on, with nobody at the stick";
    }
}

TEST_F(Aircraft, IsWarnedAtTheEdgeAndTurnedBack) {
    const auto warning = Scenes::Find("Notice")->Child("lblOutOfMap");
    for (const Vec3 way : {Vec3::Right, Vec3::Up}) {
        Put(Map::MapCenterPos() + way * (way.y > 0 ? 200 : 1000), Quat::Look(way));
        bool warnedInTime = false, wasOutside = false;
        Fly(24, [&] {
            wasOutside |= !Map::OutOfMapCol()->Bounds().Contains(ship->object.Position());
            warnedInTime |= warning->Active() && !wasOutside;
        });
        EXPECT_TRUE(warnedInTime);
        EXPECT_TRUE(wasOutside);
        EXPECT_TRUE(Map::OutOfMapWarningCol()->Bounds().Contains(ship->object.Position()));
        EXPECT_FALSE(warning->Active());
    }

    // Once destroyed out there, the player is no longer warned.
    Put(Map::MapCenterPos() + Vec3::Right * 1000, Quat::Look(Vec3::Right));
    ASSERT_TRUE(Within(10, [&] { return warning->Active(); }));
    ship->Explode();
    EXPECT_FALSE(warning->Active());
    Fly(2 * ship->checkOutOfMapDelay);
    EXPECT_FALSE(warning->Active());
}

TEST(AircraftGun, LeadsItsTargetOrTellsThatItCannot) {
    const Log::Record log;
    const Vec3 gun{5, 0, 0}, target{5, 0, 50};
    EXPECT_LT(Distance(AircraftController::CalculateShotDirection(target, {}, gun, 350), {0, 0, 350}), 0.01);
    EXPECT_LT(Distance(AircraftController::CalculateShotDirection(target, {210, 0, 0}, gun, 350), {210, 0, 280}), 0.01)
        << "350 m a second are 210 aside, like the target, and 280 ahead";
    EXPECT_LT(Distance(AircraftController::CalculateShotDirection(target, {0, 0, -500}, gun, 350), {0, 0, 350}), 0.01)
        << "the earlier meeting";
    EXPECT_EQ(AircraftController::CalculateShotDirection(target, {0, 0, 350}, gun, 350), Vec3{});
    EXPECT_TRUE(log.Has(Log::Level::Error, "Shell can't reach the target!"));
    EXPECT_EQ(AircraftController::CalculateShotDirection(target, {400, 0, 0}, gun, 350), Vec3{});
    EXPECT_TRUE(log.Has(Log::Level::Error, "Shell isn't fast enough!"));
}

TEST_F(Dogfight, CapturesTheNearestInItsConeKeepsItAndFiresByItself) {
    // One enemy is beside the cone, the other too far away.
    Keep(0.3, Quat::Euler(0, 25, 0).Forward() * 100, {0, 0, ship->MaxAimDistance() + 20});
    EXPECT_FALSE(ship->TargetAimed());

    Keep(1.5, {40, 0, 300}, {-30, 0, 200});
    EXPECT_EQ(ship->Target(), enemies[1]);
    EXPECT_TRUE(enemies[1]->IsMarked());
    EXPECT_GT(Lost(1), 3 * ship->Attack());
    Keep(0.3, {20, 0, 100}, {-30, 0, 200});
    EXPECT_EQ(ship->Target(), enemies[1]);
    EXPECT_EQ(Lost(0), 0);

    Keep(0.1, {-15, 0, 100}, {-30, 0, 200});
    EXPECT_EQ(ship->Target(), enemies[0]) << "it hides the other";
    EXPECT_FALSE(enemies[1]->IsMarked());

    Put({380, 60, 640}, Quat::Euler(0, 90, 0));
    Keep(0.1, {0, 0, 590}, behind);
    EXPECT_FALSE(ship->TargetAimed()) << "the volcano lies between them";
}

TEST_F(Dogfight, AFastOneHitsAnEnemyThatCrossesItsWayFarOff) {
    constexpr float speed = 100;  // metres a second
    ship->minSpeed = 1.2f * speed;
    Put(clearLane);
    float aside = -speed;
    Fly(2, [&] {
        aside += speed * Now::frameTime;
        enemies[0]->object.World({ship->object.World().Point({aside, 0, 450}), Quat::Look(Vec3::Right)});
        enemies[0]->rb->Velocity(ship->Velocity() + Vec3::Right * speed);
    });
    EXPECT_GT(Lost(0), 3 * ship->Attack());
}

// Each hit of a rented weapon does 100 damage, of which `normDamageRatio` leaves 71.
TEST_F(Dogfight, RentedWeaponsHitAnEnemyThatCrossesItsWay) {
    ship->Attack(0);
    for (const Json& weapon : Catalogue("consumables")) {
        if (!weapon.value("superWeapon", false)) continue;
        const auto info = Shared<ConsumableInfo>::Make();
        info->id = weapon.at("id");
        info->isSuperWeapon = true;
        info->duration = weapon.at("duration");
        info->templateName = weapon.at("item").at("template");
        info->radius = weapon.at("item").value("radius", 0.f);
        info->activationRadius = weapon.at("item").value("activationRadius", 0.f);
        info->powerModifier = VehicleEffect::ModifierType::Fixed;
        info->powerValue = 100;
        GameData::consumableInfos[info->id] = info;
        BattleController::battleInventory[info->id] = 1;

        Put(clearLane);
        Keep(0.1, behind, behind);
        enemies[0]->Armor(enemies[0]->MaxArmor());
        Vec3 place = clearLane + Vec3::Forward * 1100;  // nearly at the range of the sight
        const Vec3 velocity = Quat::Euler(0, 30, 0).Forward() * 70;
        bool isUsed = false;
        Fly(7, [&] {
            place += velocity * Now::frameTime;
            enemies[0]->object.World({place, Quat::Look(velocity)});
            enemies[0]->rb->Velocity(velocity);
            if (!isUsed) isUsed = BattleConsumable(vehicle, info).Use();
        });
        const int leastHits = info->templateName == "MachineGun" ? 12 : info->templateName == "GrenadeLauncher" ? 3 : 1;
        EXPECT_GE(Lost(0), leastHits * 71) << info->templateName;
    }
}

TEST_F(Dogfight, APlaneThatTouchesAnotherPassesItAndKeepsItsCourse) {
    for (Vec3 aside : {Vec3{}, {3, 0, 0}, {-1, -1, 0}}) {
        Put(clearLane);
        Fly(3, [&] { enemies[0]->object.World({clearLane + aside + Vec3::Forward * 80, {}}); });
        EXPECT_LT(Angle(Nose(), Vec3::Forward), 15) << aside.x << " m aside";
        EXPECT_GT(ship->object.Position().z, clearLane.z + 120) << aside.x << " m aside";
    }
}

TEST_F(Dogfight, AnIdlePilotIsPutOutThoughThePlaneReturnsAndItsGunFires) {
    constexpr double life = 3;  // seconds, after which the plane is put back to the start
    GameData::maxInactivityTime = 12;
    int lost = 0;
    double nextLife = 0;
    for (const double end = Now::time + 8 * life; Now::time < end && BattleController::PlayerInBattle(); BattleFrame()) {
        lost = std::max(lost, Lost(0));
        if (Now::time < nextLife) continue;
        nextLife = Now::time + life;
        Put(clearLane);
        enemies[0]->object.Position(clearLane + Vec3::Forward * 300);
    }
    EXPECT_GT(lost, 0);
    EXPECT_FALSE(BattleController::PlayerInBattle());
}

TEST_F(Dogfight, EachSmallGainOfDamageIsFelt) {
    const auto counter = SceneObject::Create("Counter")->Add<HitCounter>();
    ship->gunHeatPerShot = 0;
    ship->ROF(1800);
    ship->data->newbie = false;
    for (const float attack : {15.f, 15.2f, 15.6f}) {
        GameManager::mainVehicleParameters[VehicleInfo::VehicleParameter::Damage] = attack;
        Keep(0.5, {0, 0, 100}, behind);
        counter->damage = counter->hits = 0;
        Keep(5, {0, 0, 100}, behind);
        EXPECT_GT(counter->hits, 100);
        constexpr double roundedUp = 0.5;  // on average
        EXPECT_NEAR(counter->damage / counter->hits, attack * GameData::normDamageRatio + roundedUp, 0.03) << attack;
    }
    EXPECT_EQ(ship->Attack(), 15) << "as the others know it";
}

TEST_F(Dogfight, AQuickerGunHitsOftenerThoughItIsHot) {
    const auto counter = SceneObject::Create("Counter")->Add<HitCounter>();
    const float plainRate = ship->ROF();
    float hits[2];
    for (const int isImproved : {0, 1}) {
        ship->ROF(isImproved ? 1.4f * plainRate : plainRate);
        Keep(20, {0, 0, 100}, behind);  // until the gun has to wait for its barrel
        counter->hits = 0;
        Keep(10, {0, 0, 100}, behind);
        hits[isImproved] = counter->hits;
    }
    EXPECT_NEAR(hits[1] / hits[0], 1.4f, 0.05f);
}

TEST_F(Dogfight, WhatAPlaneLeavesHangsWhereItsDestroyerHasSeenIt) {
    const Guest guest(2, clearLane - Vec3::Forward * 300);
    const auto& bonuses = BonusDispatcher::BonusItems();
    const Vec3 there = clearLane + Vec3::Forward * 600;
    for (const auto& [attacker, metresBehind] : {std::pair(ship.As<VehicleController>(), 0), std::pair(guest.vehicle, 60)}) {
        const size_t before = bonuses.size();
        enemies[0]->object.Position(there);
        enemies[0]->rb->Velocity(Vec3::Forward * 100);  // metres a second, and the guest sees it 0.6 s late
        BonusDispatcher::GenerateKillBonus(enemies[0], attacker);
        enemies[0]->object.Position(clearLane + Vec3::Up * 300);  // otherwise it would take the bonus
        ASSERT_TRUE(Within(5, [&] { return bonuses.size() > before; }));
        EXPECT_NEAR(bonuses.back()->object.Position().z, there.z - float(metresBehind), 1);
    }
}

TEST_F(Dogfight, AMissileNeedsFourSecondsOnOneTargetAndHitsIt) {
    constexpr Vec3 ahead{60, 30, 300};
    ship->Attack(0);
    Keep(3, ahead, behind);
    Keep(3.5, behind, ahead);
    PressFire(behind, ahead);
    EXPECT_FALSE(Missile()) << "the new target has begun the count anew";

    Keep(0.6, behind, ahead);
    PressFire(behind, ahead);
    EXPECT_TRUE(Missile());
    EXPECT_LT(ship->MissileAimProgress, 0.1f);
    Keep(3, behind, ahead);
    EXPECT_FALSE(Missile());
    EXPECT_NEAR(Lost(1), enemies[1]->CalcDamage(ship->RocketAttack(), /*critHit=*/false), 1);

    Keep(1.5, behind, ahead);
    EXPECT_TRUE(ship->IsAimedSACLOSMissile());
    ship->Explode();
    EXPECT_EQ(ship->MissileAimProgress, 0);
}

TEST_F(Dogfight, ALaunchThatCannotBeIsDropped) {
    const int me = ship->data->playerId, victim = enemies[0]->data->playerId;
    constexpr auto missile = ShellType::Missile_SACLOS;
    for (const SecondaryShot& launch : {SecondaryShot{me, ShellType(99), victim}, SecondaryShot{me, missile, victim, {NAN, 0, 0}}})
        Dispatcher::Send(EventId::SecondaryWeaponUsed, launch);
    Keep(0.2, behind, behind);
    EXPECT_FALSE(Missile());
}

TEST_F(Dogfight, ALockEndsWhenItsTargetLeavesTheBattle) {
    ship->Attack(0);
    Keep(4.5, {60, 30, 300}, behind);
    ASSERT_TRUE(ship->IsAimedSACLOSMissile());
    enemies[0]->NetView->DestroyForAll();
    Fly(0.1);
    EXPECT_EQ(ship->MissileAimProgress, 0);
}

TEST_F(Aircraft, ShotsThatWaitForTheirShellsEndWithThePlane) {
    LoadShell(ShellType::Usual);  // opens the bundle, so that each shot below waits only for its template
    for (const bool leaves : {false, true}) {
        const auto other = Guest(/*player=*/leaves ? 2 : 3, clearLane).vehicle;
        Fly(0.2);
        ShellPoolManager::ClearAllPools();
        ASSERT_TRUE(other->PrimaryFire());
        other->SecondaryFire(ShellType::Missile_SACLOS, ship->data->playerId, {});
        ASSERT_EQ(ShellsInFlight(), 0) << "they are meant to wait";
        leaves ? other->object.Destroy() : other->Explode();
        Frame::End();  // a destroyed plane goes now, before any shell is loaded

        for (const auto type : {ShellType::Usual, ShellType::Missile_SACLOS}) LoadShell(type);
        Fly(0.1);
        EXPECT_EQ(ShellsInFlight(), 0) << leaves;
    }
}

TEST_F(Aircraft, APeerFiresAndLosesOnlyTheirOwnPlane) {
    constexpr auto missile = ShellType::Missile_SACLOS;
    for (const auto type : {ShellType::Usual, ShellType::Missile_SACLOS}) LoadShell(type);
    Put(clearLane);
    const Guest guest(2, clearLane - Vec3::Forward * 300), bystander(3, clearLane - Vec3::Right * 300);
    const int me = ship->data->playerId, peer = guest.vehicle->data->playerId;
    Fly(0.2);
    const auto fireAs = [&](int player) {
        Hear(peer, EventId::StartBurstAimedFire, AimedBurst{player});
        Hear(peer, EventId::StopBurstFire, BurstFire{player});  // before the next frame
        Hear(peer, EventId::SecondaryWeaponUsed, SecondaryShot{player, missile, me});
        Fly(0.05);
    };

    for (const auto& other : {ship.As<VehicleController>(), bystander.vehicle}) {
        fireAs(other->data->playerId);
        Hear(peer, EventId::TankKilled, Kill{other->data->playerId, peer});
        Hear(peer, EventId::VehicleExploded, AboutPlayer{other->data->playerId});
        EXPECT_EQ(ShellsInFlight(), 0);
        EXPECT_TRUE(other->IsAvailable());
    }

    fireAs(peer);
    EXPECT_EQ(ShellsInFlight(), 2);  // one from the gun, and the missile
    Fly(5);
    EXPECT_EQ(ShellsInFlight(), 0);
    EXPECT_EQ(ship->Armor(), ship->MaxArmor()) << "a player's own device tells what they have hit";

    Hear(peer, EventId::TankKilled, Kill{peer, me});
    fireAs(peer);
    EXPECT_EQ(ShellsInFlight(), 0) << "the dead fire nothing";
}

TEST_F(Aircraft, AShellThatHitsItSparksOnItForEverybody) {
    LoadShell(ShellType::Usual);
    Put(clearLane);
    const Guest guest(2, clearLane - Vec3::Forward * 300);
    const int me = ship->data->playerId, peer = guest.vehicle->data->playerId;
    Fly(0.2);
    Hear(peer, EventId::StartBurstAimedFire, AimedBurst{peer, ShellType::Usual, me});
    Hear(peer, EventId::StopBurstFire, BurstFire{peer});
    Fly(1);
    EXPECT_TRUE(Scenes::Find("GunHit"));
    EXPECT_FALSE(Scenes::Find("GunMiss")) << "dust flies up from the ground only";
}

TEST_F(Aircraft, SeesTheMissileThatDestroysItExplode) {
    LoadShell(ShellType::Missile_SACLOS);
    Put(clearLane);
    const Guest guest(2, clearLane - Vec3::Forward * 300);
    const int me = ship->data->playerId, peer = guest.vehicle->data->playerId;
    Fly(0.2);
    Hear(peer, EventId::SecondaryWeaponUsed, SecondaryShot{peer, ShellType::Missile_SACLOS, me});
    Fly(0.05);
    ASSERT_EQ(ShellsInFlight(), 1);
    // The attacker sees this plane where it was a moment ago, so the missile arrives there first. This one still has 300 m to go.
    Dispatcher::Send(EventId::TankTakesDamage, TakenHit{me, 2 * ship->MaxArmor(), peer, ShellType::Missile_SACLOS});
    EXPECT_FALSE(ship->IsAvailable());
    float nearest = INFINITY;
    Fly(0.15, [&] {
        for (const auto& missile : Scenes::FindAll<SACLOSMissile>())
            nearest = std::min(nearest, Distance(missile->object.Position(), ship->object.Position()));
    });
    EXPECT_LT(nearest, 150);
    EXPECT_EQ(ShellsInFlight(), 0);
}

TEST_F(Aircraft, IsHurtByNoMoreMissilesThanCanBeFired) {
    Put(clearLane);
    const Guest guest(2, clearLane - Vec3::Forward * 300);
    const TakenHit hit{ship->data->playerId, guest.vehicle->Attack(), guest.vehicle->data->playerId, ShellType::Missile_SACLOS};
    ship->MaxArmor(100 * hit.damage);
    ship->Armor(100 * hit.damage);
    for (int i = 0; i < 30; ++i) {
        ASSERT_TRUE(Peers::Shots::TakeHit(hit));
        Peers::Shots::Land(EventId::TankTakesDamage, hit);
    }
    // Hits that arrive together take effect one after the other, as fast as they can have been fired.
    const auto felt = [&] { return 100 - ship->Armor() / hit.damage; };
    EXPECT_GE(felt(), 1);
    EXPECT_LE(felt(), 15);
    Fly(15);
    EXPECT_EQ(felt(), 30);
}

TEST_F(Aircraft, IsNotFloodedByHitsThatDoNearlyNothing) {
    static int felt = 0;
    Dispatcher::Subscribe(EventId::TankTakesDamage, +[](EventId, EventInfo*) { ++felt; });
    Put(clearLane);
    const Guest guest(2, clearLane - Vec3::Forward * 300);
    for (int i = 0; i < 1000; ++i) {
        const TakenHit hit{ship->data->playerId, i % 2, guest.vehicle->data->playerId, ShellType::Usual};
        if (Peers::Shots::TakeHit(hit)) Peers::Shots::Land(EventId::ShellHit, hit);
    }
    Fly(5);
    EXPECT_LT(felt, 150) << "the player's device shows and answers each";
}

TEST_F(Aircraft, ItsFireFallsWithTheWreckAndIsOutAfterwards) {
    const auto fire = ship->object.Child("Damage/Flames")->Get<ParticleSystem>();
    const auto burns = [&] { return fire->object.Shown() && fire->Enabled(); };
    Put(clearLane);
    Dispatcher::Send(EventId::TankKilled, Kill{ship->data->playerId, ship->data->playerId});
    Fly(0.3);
    EXPECT_TRUE(burns() && !ship->object.Holds(fire->object));
    EXPECT_EQ(fire->object.layer, Layers::Named("Default"));  // the wreck's, which carries it now

    while (!ship->object.Holds(fire->object)) BattleFrame();
    EXPECT_FALSE(burns());
    Put(clearLane);
    Fly(0.1);
    EXPECT_TRUE(ship->IsAvailable() && fire->Enabled() && !burns());
}

TEST_F(Aircraft, ItsReturnIsHeardAndTheWholeExplosionOfAPlayerWhoLeaves) {
    Put(clearLane);  // the camera is still elsewhere
    EXPECT_TRUE(AudioDispatcher::IsPlaying(ship->respawnSound));

    const Guest guest(2, clearLane + Vec3::Forward * 20);
    const auto explosion = guest.vehicle->explosionSound;
    Fly(0.2);
    Dispatcher::Send(EventId::VehicleExploded, AboutPlayer{guest.vehicle->data->playerId});
    guest.vehicle->object.Destroy();
    Fly(0.2);
    EXPECT_TRUE(AudioDispatcher::IsPlaying(explosion));
}

TEST_F(Aircraft, TakesHalfTheDamageAsANewcomerAndNoMoreFromACriticalHit) {
    GameData::normDamageRatio = 1.1f;
    ship->data->newbie = true;
    EXPECT_EQ(ship->CalcDamage(10, /*critHit=*/false), 6);  // half of 11, rounded up
    EXPECT_EQ(ship->CalcDamage(10, /*critHit=*/true), 6);
}

TEST_F(Aircraft, AnAirMineUnfoldsEachTimeAndRightsItself) {
    const auto mine = SceneObject::Create("Mine");
    const auto balloon = SceneObject::Create("Balloon", SceneObject::Create("Rig", mine));
    mine->Add<Animation>()->clips = {AnimationClip::Load("Planes/MineOpens"), AnimationClip::Load("Planes/MineSways")};
    mine->Add<AirMineHVR>();
    for (const float roll : {100.f, -60.f}) {
        mine->Rotation(Quat::Euler(0, 0, roll));
        mine->Active(true);
        Fly(0.1);
        EXPECT_LT(balloon->pose.scale.x, 0.3f);
        Fly(4);
        EXPECT_NEAR(balloon->pose.scale.x, 1, 0.01);
        EXPECT_GT(balloon->Parent()->pose.position.y, 0.1f) << "the second clip has followed";
        EXPECT_LT(Angle(mine->Rotation().Up(), Vec3::Up), 0.1f) << roll;
        mine->Active(false);
    }
}

TEST(AircraftStatistics, AwardsForDistanceAreFurtherApartThanOnTheGround) {
    Device::Platform(Device::RuntimePlatform::Android);
    Resources::Open(PACKED_CONTENT "/resources");
    AchievementsIds::Init();
    for (const int metres : {249'999, 250'000}) {  // 25 times the 10 km of those on the ground
        ProfileInfo::savedAchievements = Json::object();
        BattleStatisticsManager::OverallBattleStats() = {{"TotalMileage", metres}};
        AchievementRecord::CheckForCompletedAchievements();
        EXPECT_EQ(AchievementRecord::IsConfirmed("Scout").has_value(), metres == 250'000);
    }
}
