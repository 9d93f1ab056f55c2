#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/drawing/ScreenArea.h"
#include "engine/drawing/scene/Camera.h"
#include "engine/math/Maths.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/BoxCollider.h"
#include "engine/widgets/Widgets.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/bots/brain/BotAI.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/foundation/time/RoutineHelper.h"
#include "game/hud/cameras/FlightCameraController.h"
#include "game/hud/controls/IRCMButtonMKN.h"
#include "game/hud/sights/StaticGunSightMKN.h"
#include "game/link/profile/GameDataModes.h"
#include "game/peers/Credit.h"
#include "game/peers/Gate.h"
#include "game/vehicles/consumables/BattleConsumable.h"
#include "game/vehicles/consumables/ConsumableInfo.h"
#include "game/vehicles/flying/HelicopterController.h"
#include "game/vehicles/shells/Hits.h"
#include "game/vehicles/shells/IRCM.h"
#include "game/vehicles/shells/SACLOSMissile.h"
#include "game/vehicles/shells/ShellPoolManager.h"
#include "harness/Driver.h"
#include "harness/Guest.h"

namespace {
using ShellType = GunShellInfo::ShellType;

// The player's helicopter in free air, and bots that hover far above it until a test needs one.
struct Helicopters : Driver, testing::Test {
    Helicopters() : Driver("scnb_mk_1", /*id=*/1, /*bots=*/3) {
        for (const char* name : {"Shell_1", "Shell_SACLOSMissile", "Shell_IRCM"})  // otherwise the first shots would wait for them
            for (const auto shell = ShellPoolManager::GetShell(name); shell.Running();) BattleFrame();
        const auto isReady = [](const auto& entry) { return entry.second->IsAvailable(); };
        const auto& all = BattleController::allVehicles;
        EXPECT_TRUE(Within(20, [&] { return BattleController::PlayerInBattle() && all.size() == 4 && std::ranges::all_of(all, isReady); }));
        me->Respawn({-20, 30, -100}, {}, /*restoreLife=*/true);
        float x = 0;
        for (const auto& [id, vehicle] : all) {
            if (!vehicle->IsBot()) continue;
            bot = vehicle.As<HelicopterController>();
            for (const Routine* routine : BotAI::Of(bot)->Routines()) routine->Stop();
            bot->xSpeedRatio = bot->zSpeedRatio = 0;
            bot->Respawn({x += 20, 300, -200}, {}, /*restoreLife=*/true);
        }
    }

    static void Strike(const Ref<VehicleController>& victim, int attackerId) {
        Dispatcher::Send(EventId::TankTakesDamage, TakenHit{victim->data->playerId, victim->MaxArmor(), attackerId});
    }
    void Count(EventId id) {
        Dispatcher::Subscribe(id, &*me, [this, id] { ++heard[id]; });
    }
    bool FlareFlies() const { return bool(Shell::SelectFirstShellOrDefault<IRCM>(me->data->playerId)); }

    Ref<HelicopterController> me = vehicle.As<HelicopterController>(), bot;
    std::map<EventId, int> heard;
};
}

TEST_F(Helicopters, EachKeyFliesItItsWayAndItComesToHoverAgain) {
    const Pose start = me->object.World();
    for (const auto& [key, way] :
         {std::pair{Key::Up, Vec3::Forward}, {Key::Down, -Vec3::Forward}, {Key::D, Vec3::Right}, {Key::W, Vec3::Up}}) {
        me->Respawn(start.position, {}, /*restoreLife=*/true);
        Hold({key}, 1);
        Pass(4);
        const Vec3 flown = me->object.Position() - start.position;
        EXPECT_GT(flown.Length(), 8);
        EXPECT_LT(Angle(flown, way), 5) << int(key);
        EXPECT_LT(me->Velocity().Length(), 0.1f);
    }
    Hold({Key::Right}, 1);
    const float heading = me->object.Rotation().EulerAngles().y;
    EXPECT_NEAR(heading, 80, 20);  // degrees in one second
    Pass(2);
    EXPECT_NEAR(me->object.Rotation().EulerAngles().y, heading, 12) << "the turn ends with the key";
}

// One of the settings' choices: tilting the device steers, and the second stick makes the helicopter climb.
struct ChosenControls {
    ChosenControls() {
        ScreenArea::Size(1920, 1080);
        Device::TouchControls(true);
        ProfileInfo::controlOption = int(DeviceSettings::ControlOption::gyroscope);
        ProfileInfo::isSliderControl = false;
        RawInput::Acceleration({0, -0.6f, -0.8f});  // a phone as it is usually held
    }
};
struct TiltedHelicopter : ChosenControls, Driver, testing::Test {
    TiltedHelicopter() : Driver("scnb_mk_1") {}
};

TEST_F(TiltedHelicopter, ClimbsByTheSecondStick) {
    vehicle->Respawn({-20, 30, -100}, {}, /*restoreLife=*/true);
    Pass(0.1);
    EXPECT_FALSE(Widgets::FindItem("LeftJoystick/Ground")) << "tilt takes its place";
    const auto stick = Widgets::FindItem("RightJoystick/Ground");
    ASSERT_TRUE(stick);
    for (const float up : {0.f, 120.f}) {
        RawInput::Take({up == 0 ? RawEvent::Kind::FingerDown : RawEvent::Kind::FingerMove, 0, *stick + Vec2{0, up}, {}});
        BattleFrame();
        Widgets::TakeInput();
    }
    Pass(2);
    EXPECT_GT(vehicle->object.Position().y, 38);
}

TEST_F(Helicopters, RoofAndWallsKeepItInTheMap) {
    Hold({Key::W}, 8);
    Hold({Key::Down}, 8);
    EXPECT_NEAR(me->object.Position().y, 42, 2);    // this map's roof
    EXPECT_NEAR(me->object.Position().z, -133, 4);  // the wall behind it
}

// The helicopter backs into the rock and scrapes along it. The rock turns to glass, and the camera keeps its place.
TEST_F(Helicopters, ARockBehindItDoesNotMoveTheCamera) {
    me->Respawn({34, 9, -60}, {}, /*restoreLife=*/true);  // the butte's face is at -65.6
    for (int time = 0; time < 8; ++time) {
        Hold({Key::Down}, 0.4);
        const Vec3 seen = Camera::Main()->WorldToViewport(me->object.Position());
        EXPECT_NEAR(seen.z, 18, 2) << time;        // metres from the camera
        EXPECT_NEAR(seen.y, 0.4f, 0.15f) << time;  // share of the picture's height
    }
}

// A chimney beside its tail doesn't bring the camera nearer to the helicopter either.
TEST_F(Helicopters, TurningBetweenChimneysItStaysInThePicture) {
    for (const float x : {34.f, 36.f, 38.f}) {
        me->Respawn({x, 32, 55}, {}, /*restoreLife=*/true);
        Pass(0.5);
        float nearest = INFINITY;
        RawInput::Take({RawEvent::Kind::KeyDown, int(Key::Right)});
        for (int frame = 0; frame < 360; ++frame) {
            BattleFrame();
            nearest = std::min(nearest, Camera::Main()->WorldToViewport(me->object.Position()).z);
        }
        RawInput::Take({RawEvent::Kind::KeyUp, int(Key::Right)});
        EXPECT_GT(nearest, 15) << x;
    }
}

TEST_F(Helicopters, AJoltLeavesTheCamerasAnchorInItsPlaceEvenAcrossARespawn) {
    const Vec3 rest = me->forCam->pose.position;
    for (const bool respawns : {false, true}) {
        FlightCameraController::FlightCamInstance->DamageShake(Vec3::Right);
        Pass(0.05);
        EXPECT_NE(me->forCam->pose.position, rest);
        if (respawns) me->Respawn({0, 30, -120}, {}, /*restoreLife=*/false);
        Pass(3);
        EXPECT_EQ(me->forCam->pose.position, rest) << respawns;
    }
}

// A kill names the place for the bonus. Others believe it only if it is near the victim that they see.
TEST_F(Helicopters, LeavesItsBonusWhereItWas) {
    for (const auto& [off, isLikely] : {std::pair{60.f, true}, {900.f, false}}) {
        constexpr int killer = 1;
        EventInfo_IIV kill = HelicopterKill{bot->data->playerId, killer, bot->object.Position() + Vec3::Right * off};
        EXPECT_EQ(Gate::Admit(/*from=*/{killer}, EventId::HelicopterKilled, kill), isLikely) << off;
    }
}

TEST_F(Helicopters, ShotsAtAFallingOneDoNotCountAsDestroyingIt) {
    const Guest guest(2, {0, 30, -80});
    const int victim = guest.vehicle->data->playerId, killer = bot->data->playerId;
    ASSERT_TRUE(Within(1, [&] { return guest.Tell({{0, 30, -80}, {}}), guest.vehicle->IsAvailable(); }));
    const auto tellHitBy = [&](int attacker) {
        EventInfo_U hit = AppliedDamage{victim, 500, attacker};
        EXPECT_TRUE(Gate::Admit(/*from=*/{victim}, EventId::TankDamageApplied, hit));
    };
    guest.vehicle->Armor(0);  // a hit is shown before its owner tells of it
    tellHitBy(killer);
    Dispatcher::Send(EventId::HelicopterKilled, HelicopterKill{victim, killer, {0, 30, -80}});
    tellHitBy(me->data->playerId);
    Hits::SendDamage(guest.vehicle, 80, me->data->playerId, ShellType::Usual);
    EXPECT_EQ(Peers::Credit::KillerOf(victim, killer), killer);
}

TEST_F(Helicopters, OneShotDownCountsAtOnceAndIsDestroyedOnceWhereItHitsTheGround) {
    Count(EventId::HelicopterKilled);
    Count(EventId::TankKilled);
    bot->Respawn({0, 30, -80}, {}, /*restoreLife=*/true);
    for (const auto& [victim, attacker] : {std::pair{bot, me}, {me, bot}}) {
        heard.clear();
        Strike(victim, attacker->data->playerId);
        Strike(victim, 0);  // a later hit, by nobody, doesn't take the kill from who shot it down
        Pass(0.2);
        EXPECT_TRUE(victim->IsCrashing() && victim->IsAvailable());
        EXPECT_EQ(attacker->statistics->kills, 1);
        EXPECT_EQ(victim->statistics->deaths, 1);

        EXPECT_TRUE(Within(4, [&] { return !victim->IsAvailable(); }));
        EXPECT_LT(victim->object.Position().y, 8);
        Pass(0.5);
        EXPECT_EQ(heard[EventId::HelicopterKilled], 1);
        EXPECT_EQ(heard[EventId::TankKilled], 1);
    }

    me->Respawn({0, 30, -120}, {}, /*restoreLife=*/true);
    Pass(1);
    EXPECT_NEAR(me->object.Position().y, 30, 0.1f);
    EXPECT_FALSE(me->fireEffect->Shown()) << "the fire of its fall";
}

TEST_F(Helicopters, ACrashCountsOnceALifeHoweverOftenItIsTold) {
    for (int life = 1; life <= 2; ++life) {
        bot->IsAvailable(life == 1);  // in the second, a state that shows it destroyed has overtaken the event
        for (int told = 0; told < 3; ++told)
            Dispatcher::Send(EventId::HelicopterKilled, HelicopterKill{bot->data->playerId, me->data->playerId, {0, 30, 0}});
        Pass(0.2);
        EXPECT_EQ(me->statistics->kills, life);
        bot->Respawn({0, 300, -200}, {}, /*restoreLife=*/true);
    }

    GameData::gameModes = {GameData::GameMode::Team};
    GameData::Mode(GameData::GameMode::Team);
    Dispatcher::Send(EventId::HelicopterKilled, HelicopterKill{bot->data->playerId, me->data->playerId, {0, 30, 0}});
    EXPECT_EQ(me->statistics->kills, 2) << "a friend on the player's mine earns nothing";
    EXPECT_EQ(BattleStatisticsManager::KillsInARow(), 2);
}

TEST_F(Helicopters, ANewMasterEndsTheCrashOfABotWhetherItWasToldOrNot) {
    int deaths = 0;
    for (const bool wasTold : {true, false}) {
        bot->Respawn({0, 30, -80}, {}, /*restoreLife=*/true);
        if (wasTold)
            Dispatcher::Send(EventId::HelicopterKilled, HelicopterKill{bot->data->playerId, me->data->playerId, {0, 30, -80}});
        else
            bot->Armor(0);
        Dispatcher::Send(EventId::NowImMaster, EventInfo_B(/*hasMadeRoom=*/false));
        EXPECT_TRUE(log.Has(Log::Level::Error, "Trying to register existing BotAI!"));  // the bots were this master's before
        EXPECT_TRUE(Within(4, [&] { return !bot->IsAvailable(); })) << wasTold;
        EXPECT_EQ(bot->statistics->deaths, ++deaths);
    }
}

TEST_F(Helicopters, TheTriggerAddsAMissileOnlyWithATargetAndTheGunFindsThatOffTheNose) {
    Count(EventId::SACLOSLaunched);
    Hold({Key::Space}, 1);
    EXPECT_EQ(heard[EventId::SACLOSLaunched], 0);

    bot->Respawn(me->object.Position() + Vec3{15, 10, 70}, {}, /*restoreLife=*/true);
    Hold({Key::Space}, 0.9);
    EXPECT_EQ(heard[EventId::SACLOSLaunched], 1);
    Pass(0.3);
    const int afterGun = bot->Armor();
    EXPECT_LT(afterGun, bot->MaxArmor());
    // The missile takes longer.
    EXPECT_TRUE(Within(4, [&] { return afterGun - bot->Armor() > me->RocketAttack() / 3; }));
}

TEST_F(Helicopters, TheSightFindsAnEnemyThatTheGunReachesAndNotOneThatOnlyThePilotSees) {
    me->rb->kinematic = true;
    bot->Respawn(me->object.Position() + Vec3::Forward * 60, {}, /*restoreLife=*/true);
    const auto rock = SceneObject::Create("Rock");
    rock->layer = Layers::Named("Default");
    rock->Add<BoxCollider>()->size = {60, 20, 2};
    for (const float top : {-2.f, -0.2f, 5.f}) {  // metres above the middle of the player's cabin
        rock->Position(me->object.Position() + Vec3{0, top - 10, 30});
        Pass(0.1);
        EXPECT_EQ(me->TargetAimed(), top == -2) << top;
    }

    rock->Position({0, -100, 0});
    GameData::gameModes = {GameData::GameMode::Team};
    GameData::Mode(GameData::GameMode::Team);
    for (const int team : {0, 1}) {
        bot->data->teamId = team;
        Pass(0.1);
        EXPECT_EQ(me->TargetAimed(), team != me->data->teamId) << "a friend";
    }
}

TEST_F(Helicopters, AfterADropThePilotHasTheFixedSightAgain) {
    const auto sight = Scenes::FindAll<StaticGunSightMKN>().at(0)->sprStaticGunSight;
    bot->Respawn(me->object.Position() + Vec3::Forward * 60, {}, /*restoreLife=*/true);
    ASSERT_TRUE(Within(1, [&] { return me->TargetAimed() && !sight->object.Active(); }));
    Dispatcher::Send(EventId::BeforeReconnecting);
    BattleFrame();
    EXPECT_TRUE(sight->object.Active());
}

TEST_F(Helicopters, OneThatFallsIsNoTargetAnyMoreAndNoCrewRepairsIt) {
    me->rb->kinematic = true;
    bot->Respawn(me->object.Position() + Vec3::Forward * 60, {}, /*restoreLife=*/true);
    bot->Regeneration(15);
    Pass(0.1);
    EXPECT_TRUE(me->TargetAimed());
    Strike(bot, me->data->playerId);
    Pass(0.1);
    EXPECT_FALSE(me->TargetAimed());
    Pass(1.2);
    EXPECT_TRUE(bot->IsAvailable());
    EXPECT_EQ(bot->Armor(), 0);
}

TEST_F(Helicopters, AFallingPilotUsesNoConsumables) {
    const auto info = Shared<ConsumableInfo>::Make();
    BattleController::battleInventory[info->id] = 1;
    const BattleConsumable nitro(me, info);
    EXPECT_TRUE(nitro.CanBeUsed(me));
    Strike(me, bot->data->playerId);
    EXPECT_FALSE(nitro.CanBeUsed(me));
}

TEST_F(Helicopters, TheGunDoesNotFireThroughAWallThatTheMuzzlePokesInto) {
    me->rb->kinematic = true;
    bot->Respawn(me->object.Position() + Vec3::Forward * 60, {}, /*restoreLife=*/true);
    const auto wall = SceneObject::Create("Wall");
    wall->layer = Layers::Named("Default");
    wall->Position(Lerp(me->object.Position(), me->shootEffectPoints.front()->Position(), 0.7f));
    wall->Add<BoxCollider>()->size = {60, 60, 0.1f};
    for (const bool isWalled : {true, false}) {
        wall->Active(isWalled);
        Pass(0.1);
        Hold({Key::Space}, 0.5);
        Pass(0.5);
        EXPECT_EQ(bot->Armor() == bot->MaxArmor(), isWalled);
    }
}

TEST_F(Helicopters, AFlareNeedsNoTargetButAThreatOrThreePresses) {
    Hold({Key::Return}, 0.05);
    Pass(1);
    EXPECT_FALSE(FlareFlies());
    for (int press = 0; press < 3; ++press) Hold({Key::Return}, 0.05), Pass(0.05);
    EXPECT_TRUE(Within(5, [&] { return FlareFlies(); }));
    ASSERT_TRUE(Within(16, [&] { return me->GetWeapon(ShellType::IRCM).IsReady(); }));

    bot->Respawn(me->object.Position() + Vec3{0, 0, 100}, Quat::Euler(0, 180, 0), /*restoreLife=*/true);
    bot->SecondaryFire(ShellType::Missile_SACLOS, me->data->playerId, {});
    ASSERT_TRUE(Within(5, [&] { return me->IsTargetOfSACLOS(); }));
    Hold({Key::Return}, 0.05);
    Pass(0.05);
    EXPECT_TRUE(FlareFlies());
    EXPECT_TRUE(Within(5, [&] { return !me->IsTargetOfSACLOS(); }));

    bot->SecondaryFire(ShellType::Missile_SACLOS, me->data->playerId, {});
    ASSERT_TRUE(Within(5, [&] { return me->IsTargetOfSACLOS(); }));
    me->Explode();
    EXPECT_FALSE(me->IsTargetOfSACLOS()) << "the dead hear no siren";
}

// One missile comes just before the flare is ready. Another is still on its way when the first one has hit.
TEST_F(Helicopters, ThePilotIsWarnedOfAMissileWheneverTheFlareIsReady) {
    SceneObject::Create("Routines")->Add<RoutineHelper>();
    const auto sign = Scenes::FindFirst<IRCMButtonMKN>()->additionalElementsWrapper;
    const auto missile = [&](int id, bool flies) {
        Dispatcher::Send(EventId::ShellStateChanged,
                         ShellFlight{flies, me->data->playerId, bot->data->playerId, ShellType::Missile_SACLOS, id});
        return Within(0.5, [&] { return sign->Active(); });  // the sign blinks
    };
    Weapon& flare = me->GetWeapon(ShellType::IRCM);
    flare.RegisterShot();
    EXPECT_FALSE(missile(1, true));
    flare.ReloadingProgress = 0.99f;
    EXPECT_TRUE(Within(1, [&] { return sign->Active(); }));
    EXPECT_TRUE(missile(2, true));
    EXPECT_TRUE(missile(1, false));
    EXPECT_FALSE(missile(2, false));
}

TEST_F(Helicopters, APeerFiresNoWeaponThatItLacksAndCrashesOnlyAtRealPlaces) {
    constexpr int peer = 2;
    EventInfo_IIV real = HelicopterKill{peer, 1, {0, 30, 0}}, unreal = HelicopterKill{peer, 1, {NAN, 30, 0}};
    // MaySend only checks whether the player may say this. Gate::Admit checks whether it is likely.
    EXPECT_TRUE(Gate::MaySend(peer, EventId::HelicopterKilled, real));
    EXPECT_FALSE(Gate::MaySend(peer, EventId::HelicopterKilled, unreal));

    for (const ShellType kind : {ShellType(-1), ShellType::Landmine, ShellType(99)})
        Dispatcher::Send(EventId::SecondaryWeaponUsed, SecondaryShot{bot->data->playerId, kind, me->data->playerId});
    Pass(0.5);
    EXPECT_FALSE(me->IsTargetOfSACLOS());

    const int owner = bot->data->playerId;
    Dispatcher::Send(EventId::SecondaryWeaponUsed, SecondaryShot{owner, ShellType::Missile_SACLOS, owner});
    Pass(2);
    EXPECT_FALSE(Shell::SelectFirstShellOrDefault<SACLOSMissile>(owner)) << "a missile at its own launcher";
    EXPECT_TRUE(log.Has(Log::Level::Error, "Cannot guide missile. Target is null!"));
}

TEST_F(Helicopters, NoShotLeavesOneThatIsDestroyed) {
    Count(EventId::MyTankShots);
    for (const bool isDestroyed : {true, false}) {
        isDestroyed ? me->Explode() : me->Respawn({0, 30, -120}, {}, /*restoreLife=*/true);
        Pass(0.5);
        me->PrimaryFire();
        me->SecondaryFire(ShellType::Missile_SACLOS, bot->data->playerId, {});
        Pass(0.5);
        EXPECT_EQ(heard[EventId::MyTankShots], isDestroyed ? 0 : 2);  // gun and missile
    }
}

TEST_F(Helicopters, ABotHitsAPlayerWhoHoversAboveItsHeight) {
    me->Respawn({0, 50, 0}, {}, /*restoreLife=*/true);
    bot->Respawn({0, 30, -110}, Quat::Euler(0, 150, 0), /*restoreLife=*/true);
    bot->zSpeedRatio = me->zSpeedRatio;  // it can fly again
    const auto brain = BotAI::Of(bot);
    brain->StartBotAIRoutines();
    brain->FindTargetController.Stop();
    brain->GettingClosestVehicleController.Stop();
    brain->Target(me);
    EXPECT_TRUE(Within(20, [&] { return me->Armor() < me->MaxArmor(); }));
}
