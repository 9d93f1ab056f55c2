#include <gtest/gtest.h>

#include "engine/data/Templates.h"
#include "engine/drawing/scene/LensFlare.h"
#include "engine/math/Maths.h"
#include "engine/objects/Scenes.h"
#include "engine/sprites/BaseSprite.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/InstantiationData.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/hud/cameras/CameraCrack.h"
#include "game/hud/controls/Stabilizer.h"
#include "game/hud/controls/ThrottleLevel.h"
#include "game/vehicles/consumables/BattleConsumable.h"
#include "game/vehicles/consumables/ConsumableInfo.h"
#include "game/vehicles/flying/SpaceshipController.h"
#include "harness/Guest.h"
#include "tests/game/battle/FlightTest.h"

namespace {
// The player alone among the asteroids.
struct Spaceship : FlightTest<SpaceshipController> {
    static constexpr Vec3 clearLane{0, 0, -520};  // from here to the north no rock is in the way for a kilometre

    explicit Spaceship(int quality = 3) : FlightTest("scnb_ov_aurora", /*bots=*/0, quality) {}
};
}

TEST_F(Spaceship, FliesStraightByItselfAndTurnsOnlyWhileItIsSteered) {
    Put(clearLane);
    Fly(2);
    EXPECT_LT(Distance(ship->object.Position(), clearLane + Vec3::Forward * 2 * ship->minSpeed), 2);
    Hold({Key::W}, 5);
    EXPECT_NEAR(ship->Velocity().z, ship->MaxSpeed(), 1);

    Hold({Key::Right}, 1.5);
    EXPECT_LT(ship->shipTransform->Rotation().Right().y, -0.5f) << "it leans into the turn";
    Fly(0.8);
    const Vec3 course = Nose();
    EXPECT_GT(course.x, 0.7f);
    Fly(1);
    EXPECT_LT(Angle(Nose(), course), 0.2f);
}

// A ship that could hover and still follow everybody around it would always win. Two ships that turned equally fast would circle for ever.
TEST_F(Spaceship, TurnsFastestAtHalfSpeedAndSlowestWhereItHovers) {
    const auto turnInASecond = [&] {
        Hold({Key::Right}, 1);
        const Vec3 course = Nose();
        Hold({Key::Right}, 1);
        return Angle(course, Nose());
    };
    Put(clearLane);
    EXPECT_LT(turnInASecond(), 20);  // degrees, without throttle
    Put(clearLane);
    Hold({Key::W}, 5);
    const float atFullSpeed = turnInASecond();
    while (ThrottleLevel::Value > 0.5f) Hold({Key::S}, 0.02);
    Fly(2);
    const float atHalfSpeed = turnInASecond();
    EXPECT_NEAR(atHalfSpeed, FlightController::FASTEST_TURN * Degrees, 3);
    EXPECT_LT(atFullSpeed, 0.8f * atHalfSpeed);
}

TEST_F(Spaceship, TheStabiliserRollsItLevelAndKeepsItsCourse) {
    const auto light = Scenes::Find("btnStabilize")->Get<Stabilizer>()->sprStabilize;
    Put(clearLane, Quat::Euler(-20, 10, 150));
    const Vec3 course = Nose();
    Fly(1);
    EXPECT_LT(ship->object.Rotation().Up().y, 0) << "nothing levels it unasked";

    Hold({Key::LeftShift}, 1);
    EXPECT_EQ(light->colour.a, 1);
    EXPECT_NEAR(ship->object.Rotation().EulerAngles().z, 150 - ship->stabilizationSpeed, 5) << "a held key makes it no faster";
    Fly(2);
    EXPECT_FALSE(ship->isStabilizing);
    EXPECT_LT(light->colour.a, 1);
    EXPECT_NEAR(ship->object.Rotation().Right().y, 0, 0.01);
    EXPECT_LT(Angle(Nose(), course), 0.5f);
}

TEST_F(Spaceship, NoRockLetsItThroughOrKeepsIt) {
    Hold({Key::W}, 3);
    const auto rocks = Scenes::Find("Rocks")->Children();
    for (size_t i = 0; i < rocks.size(); ++i) {
        const Vec3 middle = rocks[i]->Position(), way = middle.Normalised();
        const float radius = 50 * rocks[i]->pose.scale.x;                           // metres: their models are 100 long
        const Vec3 aside = Quat::Look(way).Right() * (i % 3 ? -0.9f * radius : 0);  // most rocks are hit with a wing
        Put(middle + aside - way * (1.5f * radius + 20), Quat::Look(way));
        ship->minSpeed = ship->MaxSpeed();  // so the ship flies at full speed without any throttle
        float nearest = INFINITY;
        Fly(5, [&] { nearest = std::min(nearest, Distance(ship->object.Position(), middle)); });
        EXPECT_GT(nearest, 0.45f * radius) << rocks[i]->name;  // a long one's flanks are so near to its middle
        const Vec3 place = ship->object.Position();
        EXPECT_TRUE(Within(6, [&] { return Distance(ship->object.Position(), place) > 50; })) << rocks[i]->name;
    }
}

TEST_F(Spaceship, ItsGunFindsAnEnemyNearlyAheadHoweverItIsRolled) {
    const auto data = Shared<TankData>::Make(*ship->data);
    data->playerId = 900;  // a bot's number
    const auto made = Templates::Load("OV_01_ship_Comet")->Copy(Pose{clearLane + Vec3::Forward * 500});
    const auto view = made->Get<NetworkView>();
    view->instantiationData =
        InstantiationDataBot(data, BotBehaviours::Target, /*kickBotAt=*/1e9, /*superWeaponId=*/0, /*vehicleId=*/1).GetObjectArray();
    view->Id(Realtime().AllocateSceneViewId());
    const auto enemy = made->Get<SpaceshipController>();
    enemy->OnNetInstantiate(view);
    Fly(0.5);

    const std::pair<Vec3, bool> places[] = {{{0, 0, 300}, true},   {{-24, 8, 200}, true}, {{22, -14, 400}, true},
                                            {{45, 0, 200}, false}, {{0, 40, 60}, false},  {{0, 0, -60}, false}};
    for (float roll : {0.f, 90.f, 215.f})
        for (const auto& [place, isFound] : places) {
            const Quat attitude = Quat::Euler(0, 0, roll);
            Dispatcher::Send(EventId::TankKilled, Kill{ship->data->playerId});  // each time in a new life
            Put(clearLane, attitude);
            enemy->MakeRespawn(clearLane + attitude * place, /*rotation=*/{}, /*restoreLife=*/true);
            Fly(0.1);
            EXPECT_EQ(ship->TargetAimed(), isFound) << "rolled by " << roll << ": " << place.x << " " << place.y << " " << place.z;
            EXPECT_EQ(enemy->IsMarked(), isFound);
        }
}

TEST_F(Spaceship, AnothersShortestBurstIsShownUnlessTheyDieBeforeItsShellIsLoaded) {
    const Guest guest(/*player=*/2, clearLane);
    const int peer = guest.vehicle->data->playerId;
    const auto burst = [&] {
        Hear(peer, EventId::StartBurstAimedFire, AimedBurst{peer});
        Hear(peer, EventId::StopBurstFire, BurstFire{peer});
    };
    LoadShell(GunShellInfo::ShellType::Usual);
    Fly(0.2);
    burst();
    Fly(0.1);
    EXPECT_EQ(ShellsInFlight(), 1);
    Fly(3);

    // Now the shell must be loaded first, and its owner is destroyed meanwhile.
    ShellPoolManager::ClearAllPools();
    burst();
    guest.vehicle->Explode();
    LoadShell(GunShellInfo::ShellType::Usual);
    Fly(0.1);
    EXPECT_EQ(ShellsInFlight(), 0);
}

TEST_F(Spaceship, AnothersShotsHitTheirVictimAlsoIfSeenFromAfar) {
    LoadShell(GunShellInfo::ShellType::Usual);
    const Vec3 there = clearLane + Vec3::Right * 300;
    const Guest shooter(/*player=*/2, there), victim(/*player=*/3, there + Vec3{12, 8, 60});
    Fly(0.1);
    shooter.OpenFire(victim.vehicle->data->playerId);
    Fly(1, [&] {
        for (const auto& shell : Scenes::FindAll<Shell>()) EXPECT_LT(Distance(shell->object.Position(), there), 62);
    });
    EXPECT_GT(shooter.vehicle->Body()->pose.scale.x, 2) << "it is drawn larger";
}

TEST_F(Spaceship, BreaksUpAsItFlewEachTime) {
    const auto pieces = ship->object.Child("Wreck/Pieces");
    for (int life = 1; life <= 2; ++life) {
        Put(clearLane);
        Dispatcher::Send(EventId::TankKilled, Kill{ship->data->playerId, ship->data->playerId});
        EXPECT_GT(pieces->Rotation().Forward().z, 0.99f) << "destroyed for the " << life << ". time";
        Fly(3);
    }
}

TEST_F(Spaceship, ComesBackInAFlashAndLeavesMinesBehindIt) {
    Put(clearLane);
    Fly(1);
    Put(clearLane);
    Fly(1);
    EXPECT_TRUE(ship->spawnEffect->Active() && ship->spawnLens->object.Active()) << "the second flash has its full time";
    Fly(0.5);
    EXPECT_FALSE(ship->spawnEffect->Active() || ship->spawnLens->object.Active());

    EXPECT_LT(ship->GetConsumableInstantiatePosition("Landmine").z, ship->object.Position().z - 5);
    EXPECT_EQ(ship->GetConsumableInstantiatePosition("Shield"), ship->object.Position());
}

TEST_F(Spaceship, ASlowShipGetsAwayFromItsOwnMine) {
    constexpr int mine = 4;
    const Json all = Catalogue("consumables");
    const Json item = std::ranges::find(all, Json(mine), [](const Json& one) { return one.at("id"); })->at("item");
    const auto info = GameData::consumableInfos[mine] = Shared<ConsumableInfo>::Make();
    info->id = mine;
    info->templateName = item.at("template");
    info->activationTime = item.at("activationTime");
    info->activationRadius = item.at("activationRadius");
    info->radius = item.at("radius");
    info->powerModifier = VehicleEffect::ModifierType::Fixed;
    info->powerValue = 1;
    BattleController::battleInventory[mine] = 1;

    ship->minSpeed = 0.2f * ship->MaxSpeed();
    Put(clearLane);
    EXPECT_TRUE(BattleConsumable(vehicle, info).Use());
    Fly(5);
    EXPECT_EQ(ship->Armor(), ship->MaxArmor());
}

TEST_F(Spaceship, TheGlassIsCrackedWhileItsArmourIsLow) {
    const auto cracks = Scenes::FindAll<CameraCrack>().front()->object.Get<ParticleSystem>();
    const auto brightness = [&] { return cracks->IsPlaying() ? cracks->OwnMaterial()->Colour("_TintColor").b : 0; };
    const int me = ship->data->playerId, whole = ship->MaxArmor();
    const auto hitDownTo = [&](int armor) {
        Dispatcher::Send(EventId::TankTakesDamage, TakenHit{me, ship->Armor() - armor, me});
        Fly(0.1);
    };
    const auto repair = [&](double thenFly) {
        ship->Armor(whole);
        Dispatcher::Send(EventId::TankHealthChanged, HealthChange{me, whole});
        Fly(thenFly);
    };

    hitDownTo(whole * 2 / 5);
    EXPECT_EQ(brightness(), 0);
    hitDownTo(whole / 3);
    const float full = brightness();
    ASSERT_GT(full, 0);

    repair(0.5);
    EXPECT_NEAR(brightness(), full / 2, full / 10);
    hitDownTo(whole / 3);
    Fly(2);
    EXPECT_EQ(brightness(), full) << "a hit during the fade";
    repair(1.2);
    EXPECT_EQ(brightness(), 0);

    hitDownTo(whole / 3);
    ship->MakeRespawn(clearLane, /*rotation=*/{}, /*restoreLife=*/false);
    Fly(0.1);
    EXPECT_EQ(brightness(), 0);  // a ship that appears has whole glass, whatever its armour
    hitDownTo(whole / 4);
    EXPECT_EQ(brightness(), full);
    Dispatcher::Send(EventId::BattleEnd, EventInfo_I(BattleController::EndBattleCause::Timeouted));
    EXPECT_EQ(brightness(), 0) << "behind the results the battle is seen from outside, through no glass";
}

struct SpaceshipAtQuality : Spaceship, testing::WithParamInterface<int> {
    SpaceshipAtQuality() : Spaceship(GetParam()) {}
};
INSTANTIATE_TEST_SUITE_P(Levels, SpaceshipAtQuality, testing::Range(0, 4));

TEST_P(SpaceshipAtQuality, JetsShowItsSpeedAsFarAsTheDeviceAffords) {
    // At full speed the flames have a brightness of 0.3, at a fifth of it 0.06; but at the lowest quality always the same.
    const int quality = GetParam();
    const auto jet = [&](const char* path) { return ship->object.Child(std::string("Body/Effects/") + path)->Get<ParticleSystem>(); };
    ship->minSpeed = 0.2f * ship->MaxSpeed();
    Put(clearLane);
    Fly(0.1);
    EXPECT_NEAR(jet("Engines/Left")->startColour.a, quality == 0 ? 50.f / 255 : 0.06f, 0.001);
    EXPECT_FALSE(jet("Trails/LeftTrail")->object.Active());

    Hold({Key::W}, 5);
    EXPECT_NEAR(jet("Engines/Left")->startColour.a, quality == 0 ? 50.f / 255 : 0.3f, 0.001);
    EXPECT_EQ(jet("Glows/Left")->object.Active(), quality >= 2);
    EXPECT_EQ(jet("Trails/LeftTrail")->object.Active(), quality >= 3);
}

TEST_F(Spaceship, AMovingPartFoldsAtSpeed) {
    const auto wing = Templates::Build("test",
                                       "Wing : MovingPart mesh=. from=Open to=Folded speed=0.2 parentAccelerationThreshold=0.9\n    Open "
                                       "at=3,0,0\n    Folded at=1,0,0",
                                       &ship->object)
                          .at(0);
    Put(clearLane);
    Fly(1);
    EXPECT_NEAR(wing->pose.position.x, 3, 0.01f);
    Hold({Key::W}, 6);
    EXPECT_NEAR(wing->pose.position.x, 1, 0.01f);
}
