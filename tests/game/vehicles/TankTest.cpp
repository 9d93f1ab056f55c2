#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleEvents.h"
#include "game/peers/Peer.h"
#include "game/sound/AudioDispatcher.h"
#include "game/spare/OutdatedAiming.h"
#include "game/vehicles/base/PublishedValues.h"
#include "game/vehicles/base/VehicleLayers.h"
#include "game/vehicles/consumables/ActiveEffects.h"
#include "game/vehicles/consumables/EventInfo_IE.h"
#include "game/vehicles/gear/SmartWheelDV.h"
#include "tests/game/vehicles/Battlefield.h"
#include "tests/net/RoomFixture.h"

namespace {
using Disconnect::BattleConnectManager;

// A battlefield with another player in the room.
struct OtherPlayer {
    ServerProcess rooms;
    TestClient other{rooms.region};
};
struct SharedBattlefield : OtherPlayer, Battlefield {
    SharedBattlefield()
        : Battlefield([this] {
              Create(other);
              Realtime().regions = {rooms.region};
              Realtime().applicationId = other.applicationId;
              Realtime().Connect("v1");
              EXPECT_TRUE(Until({&Realtime(), &other}, [] { return !Realtime().RoomList().empty(); }));
              Realtime().JoinRoom(Realtime().RoomList().at(0).name);
              EXPECT_TRUE(Until({&Realtime(), &other}, [] { return Realtime().CurrentRoom() != nullptr; }));
          }) {}
    ~SharedBattlefield() override { Realtime().Disconnect(); }
};
}

// Each tank answers at once, keeps its course, and stops when it is told to.
TEST_F(Battlefield, EachTankDrivesAsItsDriverSays) {
    for (auto [model, speed] : Speeds()) {
        SCOPED_TRACE(model);
        auto tank = Tank(model, {0, 0.1f, -20});
        Run(1);
        EXPECT_NEAR(tank->object.Position().y, 0, 0.05f);
        const float fastest = tank->MaxSpeed();

        tank->throttle = 1;
        Run(0.1);
        EXPECT_GT(tank->CurrentSpeed(), 0.5f) << "it must be felt at once";
        Run(1.4);
        EXPECT_NEAR(tank->CurrentSpeed(), fastest, fastest * 0.05f);
        EXPECT_NEAR(tank->object.Position().x, 0, 0.2f);

        tank->throttle = 0;
        Run(1.2);
        EXPECT_NEAR(tank->CurrentSpeed(), 0, 0.1f);

        tank->steering = 1;
        const float before = tank->object.Rotation().EulerAngles().y;
        Run(1);
        const float turned = DeltaAngle(before, tank->object.Rotation().EulerAngles().y);
        EXPECT_GT(turned, 20);
        tank->steering = 0;
        Run(1);
        EXPECT_LT(DeltaAngle(before, tank->object.Rotation().EulerAngles().y) - turned, 9) << "it stops turning";
        tank->object.Destroy();
        Run(0.1);
    }
}

// The tanks drive blindly over hills and curbs and into walls. None may end on its back, sink, or stay behind a curb.
TEST_F(Battlefield, TanksGetThroughEverythingThatAMapHas) {
    for (int i = 0; i < 60; ++i) {
        const float angle = i * 2.4f, far = 34 + i * 2.f;
        const Vec3 at{std::sin(angle) * far, 0, std::cos(angle) * far};
        const bool curb = i % 3 != 0;
        Box(curb ? "Terrain" : "Default", {at.x, Height(at.x, at.z) + (curb ? 0.1f : 1.5f), at.z}, curb ? Vec3{12, 0.5f, 1} : Vec3{8, 4, 6},
            Quat::Euler(0, i * 37.f, 0));
    }
    std::vector<Ref<DrivenTank>> tanks;
    const int models[] = {1, 2, 3, 4, 7, 8, 10, 11, 12};  // includes the smallest, tallest, fastest, lowest and largest
    for (int i = 0; i < 9; ++i) tanks.push_back(Tank(models[i], {(i % 3 - 1) * 12.f, 0.2f, (i / 3 - 1) * 14.f}, i * 40.f));

    int stuck[9] = {}, longest = 0;
    float lowest = 0, steepest = 1;
    double driven = 0;
    Run(60, [&] {
        driven += Now::frameTime;
        for (size_t i = 0; i < tanks.size(); ++i) {
            auto& tank = tanks[i];
            const Vec3 place = tank->object.Position();
            const bool outside = std::max(std::abs(place.x), std::abs(place.z)) > 150;
            const Vec3 home = tank->object.World().PointInside({});  // the map's middle, as seen from the tank
            tank->throttle = std::fmod(driven + i, 9) < 7 ? 1 : -1;  // it backs for two of nine seconds
            tank->steering = outside ? Sign(home.x) : std::sin(float(driven) * 0.5f + i);
            stuck[i] = std::abs(tank->CurrentSpeed()) < 0.3f ? stuck[i] + 1 : 0;
            longest = std::max(longest, stuck[i]);
            lowest = std::min(lowest, AboveGround(tank));
            steepest = std::min(steepest, tank->object.Rotation().Up().y);
        }
    });
    EXPECT_GT(lowest, -0.8f) << "one sank";
    EXPECT_GT(steepest, 0.3f) << "one fell over";
    EXPECT_LT(longest, 8 * 60 /*frames a second*/) << "one couldn't free itself by backing";
}

TEST_F(Battlefield, ACurbDoesNotStopATank) {
    for (float height : {0.15f, 0.3f, 0.4f})
        for (auto [model, speed] : Speeds()) {
            auto curb = Box("Terrain", {0, height / 2 - 0.5f, 0}, {20, height + 1, 3});
            auto tank = Tank(model, {0, 0.1f, -12});
            tank->throttle = 1;
            Run(4);
            EXPECT_GT(tank->object.Position().z, 8) << "model " << model << " before a curb of " << height << " m";
            tank->object.Destroy();
            curb->Destroy();
            Run(0.1);
        }
}

// Only an obstacle that leaves no room stops the tank.
TEST_F(Battlefield, ATankGetsPastWhatStandsBeforeAPartOfIt) {
    struct {
        const char* what;
        float reach, angle;  // metres by which it reaches into the tank's way; degrees
        Vec3 size;
        bool passes;
    } const cases[] = {
        {"a rock's edge", 0.2f, 0, {3, 3, 3}, true}, {"a rock's side", 0.7f, 0, {3, 3, 3}, true},
        {"a low rock", 0.5f, 0, {3, 0.7f, 3}, true}, {"a slanting wall", 1, -20, {1, 3, 12}, true},
        {"half a house", 2.2f, 0, {6, 3, 6}, true},  {"a wall across", 12, 0, {24, 3, 1}, false},
    };
    const float halfWidths[] = {1.25f, 1.65f, 1.9f};
    for (const auto& [what, reach, angle, size, passes] : cases)
        for (int model = 1; model <= 3; ++model) {
            auto obstacle = Box("Default", {halfWidths[model - 1] - reach + size.x / 2, size.y / 2, 0}, size, Quat::Euler(0, angle, 0));
            auto tank = Tank(model, {0, 0.1f, -16});
            tank->throttle = 1;
            Run(5.5);
            const Vec3 place = tank->object.Position();
            EXPECT_EQ(place.z > 8, passes) << "model " << model << " at " << what << " stands at " << place.x << ", " << place.z;
            if (!passes) EXPECT_LT(std::abs(place.x), 0.7f) << "model " << model << " crept along " << what;
            tank->object.Destroy();
            obstacle->Destroy();
            Run(0.1);
        }
}

// It has the same damage as before, but not the speed of its fall.
TEST_F(Battlefield, ATankThatFallsOutOfTheMapComesBack) {
    auto points = SceneObject::Create("Points_D");
    const auto team = SceneObject::Create("0", points);
    SceneObject::Create("Point", team)->pose.position = {0, 2, 0};
    points->Add<SpawnPoints>();
    auto below = Box("OutOfMap", {0, -30, 0}, {900, 20, 900});
    below->Get<BoxCollider>()->trigger = true;
    below->Add<TankUnderground>();

    auto tank = Tank(1, {250, 5, 0});
    tank->Armor(300);
    Run(5);
    EXPECT_LT(Distance(tank->object.Position(), {}), 0.2f);
    EXPECT_LT(tank->Velocity().Length(), 0.1f);
    EXPECT_EQ(tank->Armor(), 300);
}

// A shot hits what the sight shows, and a tank without armour is destroyed. Destroyed tanks can't be hit, and are whole after a respawn.
TEST_F(Battlefield, AimFireKillAndReturn) {
    auto hunter = Tank(2, {0, 0.1f, -25}), prey = Tank(3, {8, 0.1f, 25}, 90);
    Run(0.5);
    EXPECT_FALSE(hunter->TargetAimed()) << "it isn't in line with the gun";

    hunter->turretTurn = 1;
    for (int frames = 0; frames < 120 && !hunter->TargetAimed(); ++frames) Run(1.0 / 60);
    hunter->turretTurn = 0;
    ASSERT_EQ(hunter->Target(), prey);
    EXPECT_TRUE(prey->GetEntireAimBounds().Contains(hunter->TargetPosition()));

    hunter->fire = true;
    Run(0.2);
    const int left = prey->Armor();
    EXPECT_LT(left, wholeArmor - 60);  // a shot takes plainAttack, a tenth more or less by chance
    Run(1);
    EXPECT_EQ(prey->Armor(), left) << "it must reload first";
    Run(45);
    EXPECT_EQ(prey->Armor(), 0);
    EXPECT_FALSE(prey->IsAvailable());
    EXPECT_FALSE(hunter->TargetAimed());
    EXPECT_TRUE(prey->layers->IsInParallelWorld());

    hunter->fire = false;
    prey->MakeRespawn({8, 0.1f, 25}, Quat::Euler(0, 90, 0), /*restoreLife=*/true);
    Run(0.2);
    EXPECT_TRUE(prey->IsAvailable());
    EXPECT_EQ(prey->Armor(), wholeArmor);
    EXPECT_EQ(Realtime().RoomProperty(prey->published->PropertyKey(KeyForHealth)).As<int>(), wholeArmor) << "for those who join later";
    EXPECT_EQ(hunter->Target(), prey);

    hunter->data->newbie = hunter->fire = true;
    for (int frames = 0; frames < 300 && prey->Armor() == wholeArmor; ++frames) Run(1.0 / 60);
    EXPECT_GT(wholeArmor - prey->Armor(), 1.5 * (wholeArmor - left)) << "a newcomer's shots count double";
}

// A hit that another player reports counts only if a shot can have come from there: never out of the ground, or out of what the
// hunter is in.
TEST_F(Battlefield, AShotNeedsAWayThatIsOpenFromBothSides) {
    const auto hunter = Tank(2, {0, 0.1f, -25}), prey = Tank(3, {0, 0.1f, 25}, 90);
    const auto isOpen = [&] { return Peers::Place::HadLineOfFire(*hunter, *prey); };
    const struct {
        const char* what;
        Vec3 hunter, wall, size;
        bool isOpen;
    } cases[] = {
        {"nothing between them", {0, 0.1f, -25}, {50, 2, 0}, {1, 4, 1}, true},
        {"a house", {0, 0.1f, -25}, {0, 4, 0}, {20, 8, 6}, false},
        {"a house behind which the prey's tail shows", {0, 0.1f, -25}, {11.5f, 4, 15}, {20, 8, 6}, true},
        {"the ground", {0, -25, -25}, {50, 2, 0}, {1, 4, 1}, false},
        {"a rock round the hunter", {0, 0.1f, -25}, {0, 4, -25}, {12, 12, 12}, false},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.what);
        hunter->object.Position(one.hunter);
        const auto wall = Box("Default", one.wall, one.size);
        Peer::Forget();  // where both were in earlier cases
        EXPECT_EQ(isOpen(), one.isOpen);
        wall->Destroy();
        Run(0.1);
    }

    // A shot may arrive when the hunter is already behind the next corner.
    Box("Default", {60, 4, 0}, {20, 8, 6});
    hunter->object.Position({0, 0.1f, -25});
    Run(1);
    hunter->object.Position({100, 0.1f, -20});
    EXPECT_TRUE(isOpen());
    Run(25);
    EXPECT_FALSE(isOpen()) << "no shot is on its way for so long";
}

// No tank hits itself. Each has a weak spot at its rear, and leaves a wreck.
TEST_F(Battlefield, EachTankDestroysItsLike) {
    for (auto [model, speed] : Speeds()) {
        SCOPED_TRACE(model);
        auto hunter = Tank(model, {0, 0.1f, -20}), prey = Tank(model, {0, 0.1f, 20});
        const auto wreck = prey->object.Child("Wreck");
        prey->Armor(50);
        Run(0.5);
        ASSERT_EQ(hunter->Target(), prey);
        EXPECT_TRUE(hunter->aimingController->CritZoneAimed);
        hunter->fire = true;
        Run(0.3);
        EXPECT_EQ(hunter->Armor(), wholeArmor);
        EXPECT_TRUE(!prey->IsAvailable() && wreck->Shown());
        for (auto& gone : {Ref(&hunter->object), Ref(&prey->object), wreck}) gone->Destroy();
        Run(0.1);
    }
}

// This holds even if the gun leans with its tank, and only a corner of the nearer one is in its way.
TEST_F(Battlefield, TheNearerTankIsAimedAt) {
    Box("Terrain", {0, 0, -28}, {12, 4, 12}, Quat::Euler(0, 0, -15));
    auto hunter = Tank(2, {0, 3, -28}), distant = Tank(3, {0, 0.1f, 27}, 90), nearer = Tank(1, {20, 0.1f, -16}, 210);
    Run(0.5);
    ASSERT_EQ(hunter->Target(), distant);
    for (float x : {-2.25f, 0.f, 1.25f}) {
        nearer->MakeRespawn({x, 0.1f, -16}, Quat::Euler(0, 210, 0), /*restoreLife=*/true);
        Run(0.05);
        EXPECT_EQ(hunter->Target(), nearer) << x << " m beside the line of the gun";
    }
}

// Either way, the engine at the rear is the weak spot, and a wall hides the tank.
TEST_F(Battlefield, BothWaysOfAimingFindTheWeakSpot) {
    auto hunter = Tank(1, {0, 0.1f, -20}), prey = Tank(2, {0, 0.1f, 20});
    Run(0.5);
    ASSERT_EQ(hunter->Target(), prey);
    EXPECT_TRUE(hunter->aimingController->CritZoneAimed);
    prey->MakeRespawn({0, 0.1f, 20}, Quat::Euler(0, 180, 0), /*restoreLife=*/true);
    Run(0.1);
    EXPECT_FALSE(hunter->aimingController->CritZoneAimed);

    hunter->aimingController = std::make_unique<OutdatedAiming>(hunter);
    Run(0.1);
    EXPECT_EQ(hunter->Target(), prey);
    EXPECT_FALSE(hunter->aimingController->CritZoneAimed);
    hunter->fire = true;
    Run(0.1);
    EXPECT_LT(prey->Armor(), wholeArmor);

    Box("Default", {0, 3, 0}, {8, 6, 1});
    Run(0.1);
    EXPECT_FALSE(hunter->TargetAimed());
}

TEST_F(Battlefield, ALockFollowsItsTargetUntilThatDies) {
    // Guns lock on only on phones. Players with a mouse aim by themselves.
    struct AsOnAPhone : AimingControllerNG {
        using AimingControllerNG::AimingControllerNG;
        void Aiming() override {
            AimingController::Aiming();
            AdvanceLock();
        }
    };
    using enum AimingControllerNG::LockingStates;
    auto hunter = Tank(1, {0, 0.1f, -20}), prey = Tank(2, {0, 0.1f, 20});
    auto& aim = static_cast<AsOnAPhone&>(*(hunter->aimingController = std::make_unique<AsOnAPhone>(hunter)));
    Run(0.3);
    EXPECT_EQ(aim.LockingState(), Locking);
    Run(0.3);
    EXPECT_EQ(aim.LockingState(), Locked);

    prey->MakeRespawn({-15, 0.1f, 20}, {}, /*restoreLife=*/true);
    Run(0.1);
    EXPECT_NEAR(aim.turretRotationAutoaim, -hunter->TurretRotationSpeed() / 60, 0.001f);
    prey->Explode();
    Run(0.1);
    EXPECT_EQ(aim.LockingState(), Idle);
}

// A wheel stands on the ground or hangs above it. If two of them hang, the tank may lie on a ridge between them.
TEST_F(Battlefield, WheelsFeelTheGround) {
    auto tank = Tank(2, {0, 0.1f, 0});
    Run(0.5);
    const auto wheelAt = [&](Vec3 place) {
        const auto part = SceneObject::Create("Wheel", &tank->object);
        part->pose.position = place;
        const auto wheel = part->Add<Wheel>();
        wheel->UpdateHit();
        return wheel;
    };
    const auto touching = wheelAt({3, 0.3f, 0}), hanging = wheelAt({3, 1, 0}), front = wheelAt({6, 2, 2}), rear = wheelAt({6, 2, -2});
    EXPECT_TRUE(touching->IsHitGround() && touching->IsTouchedSomething());
    EXPECT_TRUE(hanging->IsHitGround() && !hanging->IsTouchedSomething());
    EXPECT_FALSE(WheelExtensions::CheckHits({front, rear}, /*needCheckBetweenWheels=*/true));
    Box("Terrain", {6, 1, 0}, {1, 2, 1});
    EXPECT_TRUE(WheelExtensions::CheckHits({front, rear}, /*needCheckBetweenWheels=*/true));
    EXPECT_FALSE(WheelExtensions::CheckHits({front, rear}, /*needCheckBetweenWheels=*/false));
}

// The pilot comes back only when the crash has ended.
TEST_F(Battlefield, AnAircraftsCrashEndsByItself) {
    const auto me = BattleController::MyVehicle();
    const auto wreck = me->object.Child("Wreck");
    me->object.Get<CrashableVehicleBase>()->Destroy();
    Run(0.1);
    const auto crash = me->object.Add<CrashableVehicleAircraft>();
    crash->animatedBody = wreck->Child("Fire");
    crash->explosionTemplate = me->explosionTemplate;
    crash->animation = wreck->Add<Animation>();
    crash->animation->clip = AnimationClip::Read("test", "Fall length=2\n    Fire y=[0:0 2:-20]\n");
    double endedAfter = 0;
    Dispatcher::Subscribe(EventId::DeathAnimationDone, &*me, [&, start = Now::time] { endedAfter = Now::time - start; });

    Dispatcher::Send(EventId::TankKilled, Kill{me->data->playerId});
    Run(1);
    EXPECT_TRUE(wreck->Shown() && !wreck->Parent());
    Run(2);
    EXPECT_NEAR(endedAfter, 1.9, 0.05) << "just before the end of the animation";
    EXPECT_TRUE(!wreck->Shown() && me->object.Holds(*wreck));

    me->MakeRespawn(me->object.Position(), {}, /*restoreLife=*/true);
    Dispatcher::Send(EventId::TankKilled, Kill{me->data->playerId});
    ASSERT_FALSE(wreck->Parent());
    crash->Destroy();
    Run(0.1);
    EXPECT_FALSE(wreck) << "nobody is left to put it away";
}

// The spawn points hang high above the ground.
TEST_F(Battlefield, ATankNearASpawnPointBlocksIt) {
    auto points = SceneObject::Create("Points_D");
    const auto team = SceneObject::Create("0", points);
    for (float x : {0.f, 25.f}) SceneObject::Create("Point", team)->pose.position = {x, 20, 0};
    points->Add<SpawnPoints>();
    Tank(1, {0, 0.1f, 4});
    for (int i = 0; i < 8; ++i) {
        EXPECT_EQ(SpawnPoints::instance->GetRandomPoint(0)->Position().x, 25);
        Run(SpawnPoints::SPAWN_POINT_CD + 0.1);
    }
}

TEST_F(Battlefield, StartsOutOfGunshotAreEquallyLikely) {
    auto points = SceneObject::Create("Points_D");
    const auto team = SceneObject::Create("0", points);
    for (float x : {-20.f, 0.f, 20.f, 40.f, 100.f, 140.f}) SceneObject::Create("Point", team)->pose.position = {x, 20, 0};
    points->Add<SpawnPoints>();
    Tank(1, {0, 0.1f, 4});
    std::map<float, int> starts;
    for (int i = 0; i < 40; ++i) {
        ++starts[SpawnPoints::instance->GetRandomPoint(0)->Position().x];
        Run(SpawnPoints::SPAWN_POINT_CD + 0.1);
    }
    EXPECT_EQ(starts[100] + starts[140], 40);
    EXPECT_GE(starts[140], 12);
}

// It is shown a little later than it moves, and never where its player hasn't reported it.
TEST_F(SharedBattlefield, AnotherPlayersTankIsShownAsTheyTell) {
    const Vec3 start{0, 0.1f, 10};
    const auto tank = Make<TankControllerDV>(2, start, 0, ViewIds::OfPlayer(other.LocalPlayerNumber(), 1));
    ASSERT_FALSE(tank->IsMine());
    EXPECT_FALSE(tank->IsAvailable());
    EXPECT_TRUE(Near(tank->object.Position(), start));

    const auto tell = [&](Vec3 place, float turret, double ago, bool available = true) {
        tank->ReadState({place, Quat::Euler(0, place.z, 0), Vec3{0, 0, 10}, available, turret}, Realtime().Time() - ago);
        BattleFrame();
    };
    tell({20, 0, 0}, 350, 2);
    EXPECT_TRUE(tank->IsAvailable());
    EXPECT_TRUE(Near(tank->object.Position(), {20, 0, 0})) << "it comes back at once";
    tell({0, 0, 0}, 350, 3, /*available=*/false);
    EXPECT_TRUE(Near(tank->object.Position(), {20, 0, 0})) << "this was sent before its return, and was overtaken";
    tell({20, 0, 0}, 350, 0.8);
    tell({20, 0, 4}, 10, 0.4);
    EXPECT_NEAR(tank->object.Position().z, 2, 0.4);  // it is shown 0.6 s late, half way between these two states
    EXPECT_LT(std::abs(DeltaAngle(tank->Turret()->pose.rotation.EulerAngles().y, 0)), 3) << "the short way round";
    EXPECT_GT(tank->LocalAngularVelocity().y, 0) << "by this its tracks run";
    tank->ReadState({Vec3{20, 0, 6}, Quat{}, Vec3{}, true, 10.f}, Realtime().Time());
    EXPECT_GT(tank->LocalVelocity().z, 9) << "they run until it is seen to stop";
    tell({NAN, 0, 0}, 0, 0.1);
    tell({20, 0, 0}, NAN, 0.1);
    EXPECT_NEAR(tank->object.Position().z, 2, 0.8);

    tell({20, 0, 400}, 10, 0.5);
    EXPECT_LT(tank->object.Position().z, 1)
        << "it was destroyed and came back far away: it doesn't slide there, even before its end is heard of";

    tank->Explode();
    tell({20, 0, 401}, 10, 0.3);
    EXPECT_FALSE(tank->IsAvailable()) << "this was sent before its death";
}

TEST_F(SharedBattlefield, AnotherPlayersCollisionIsHeardWhenItIsSeen) {
    SceneObject::Create("Sounds")->Add<AudioDispatcher>();
    const auto crash = AudioClip::Load("crash");
    const auto tank = Make<TankControllerDV>(2, {0, 0.1f, 10}, 0, ViewIds::OfPlayer(other.LocalPlayerNumber(), 1));
    const auto isHeard = [&] { return AudioDispatcher::IsPlayingBeside(crash, tank->object.Position()); };
    tank->NetView->TakeCall("Collide", {tank->object.Position()}, {other.LocalPlayerNumber()});
    Run(0.5);
    EXPECT_FALSE(isHeard());
    AudioDispatcher::PlayClipAtPosition(crash, tank->object.Position() + Vec3::Right * 30);
    Run(0.2);
    EXPECT_TRUE(isHeard()) << "although others have collided elsewhere";
}

// Players may act only for their own vehicle, and no value that they send does harm.
TEST_F(Battlefield, OthersCantMoveOrFireATank) {
    auto tank = Tank(2, {0, 0.1f, 0}), other = Tank(2, {0, 0.1f, 20});
    const auto view = tank->NetView;
    const Vec3 place = tank->object.Position();
    constexpr int stranger = 7;
    constexpr bool restoreLife = true;
    const int me = Realtime().LocalPlayerNumber();
    const Quat none{0, 0, 0, 0};
    view->TakeCall("Respawn", {Vec3{50, 0, 0}, Quat{}, restoreLife}, {stranger});
    view->TakeCall("Respawn", {Vec3{NAN, 0, 0}, Quat{}, restoreLife}, {me});
    view->TakeCall("Respawn", {Vec3{50, 0, 0}, none, restoreLife}, {me});
    view->TakeCall("Shoot", {other->data->playerId, Vec3{}, 100}, {stranger});
    view->TakeCall("Shoot", {other->data->playerId, Vec3{}, -100}, {me});
    EXPECT_TRUE(Near(tank->object.Position(), place));
    EXPECT_EQ(other->Armor(), wholeArmor);

    view->TakeCall("Shoot", {other->data->playerId, Vec3{}, 100}, {me});
    EXPECT_EQ(other->Armor(), wholeArmor - 100);
    Dispatcher::Send(EventId::TankTakesDamage, TakenHit{other->data->playerId, INT_MIN});
    EXPECT_EQ(other->Armor(), wholeArmor) << "damage below 0 mends, but never beyond the whole armour";
}

// After a timed effect, the value is as before. The same effect again only lasts longer.
TEST_F(Battlefield, EffectsEnd) {
    using Effect = VehicleEffect;
    auto tank = Tank(2, {0, 0.1f, 0});
    const float plainSpeed = tank->MaxSpeedPure();
    const auto apply = [&](Effect::ParameterType type, Effect::ModifierType how, float value, float seconds, int consumable) {
        tank->ApplyEffect({/*id=*/0, type, how, value, seconds, /*startTime=*/0, BonusType::Consumable, IEIcon::None, consumable});
    };
    std::set<int> ids;
    Dispatcher::Subscribe(EventId::TankEffectApply, &*tank, [&](const EventInfo_IE& applied) { ids.insert(applied.effect.Id()); });
    apply(Effect::ParameterType::Speed, Effect::ModifierType::Product, 0, 1, 1);
    apply(Effect::ParameterType::Attack, Effect::ModifierType::Sum, 10, 1, 2);
    Run(0.7);
    apply(Effect::ParameterType::Attack, Effect::ModifierType::Sum, 10, 1, 2);
    apply(Effect::ParameterType::Attack, Effect::ModifierType::Sum, 10, 0.1f, 2);
    EXPECT_EQ(tank->MaxSpeedPure(), 0);
    EXPECT_EQ(tank->Attack(), plainAttack + 10);
    Run(0.5);
    EXPECT_EQ(tank->MaxSpeedPure(), plainSpeed);
    EXPECT_EQ(tank->Attack(), plainAttack + 10);
    Run(1);
    EXPECT_EQ(tank->Attack(), plainAttack);
    EXPECT_TRUE(tank->effects->All().empty());
    EXPECT_EQ(ids.size(), 2) << "players who join before it lasts longer only know the later id, and it ends by the first one";

    tank->Armor(200);
    apply(Effect::ParameterType::TakenDamageRatio, Effect::ModifierType::Product, 0.25f, 4, 4);  // a shield, which lets repairs in
    apply(Effect::ParameterType::Regeneration, Effect::ModifierType::Fixed, 15, 2.5f, 3);
    Run(4);
    EXPECT_EQ(tank->Armor(), 200 + 3 * 15) << "mended at once and each second while it lasted";
}

TEST_F(Battlefield, EachEffectChangesItsValueAndTellsItWhereOthersNeedIt) {
    using enum VehicleEffect::ParameterType;
    using enum VehicleEffect::ModifierType;
    const auto tank = Tank(2, {0, 0.1f, 0});
    const float plainSpeed = tank->MaxSpeedPure();
    tank->IRCMROF(4);
    const struct {
        VehicleEffect::ParameterType type;
        VehicleEffect::ModifierType how;
        float by, during, after;
        std::string key;
    } cases[] = {
        {Armor, Product, 0.25f, 200 + wholeArmor / 4, 200 + wholeArmor / 4, tank->published->PropertyKey(KeyForHealth)},  // a repair stays
        {Armor, Sum, 100, 300, 200, tank->published->PropertyKey(KeyForHealth)},
        {MaxArmor, Product, 1.5f, wholeArmor * 3 / 2, wholeArmor, tank->published->PropertyKey(KeyForMaxArmor)},
        {Attack, Product, 1.3f, 149, plainAttack, tank->published->PropertyKey(KeyForAttack)},  // 149.5, rounded down
        {Speed, Product, 1.25f, plainSpeed * 1.25f, plainSpeed, tank->published->PropertyKey(KeyForSpeed)},
        {TakenDamageRatio, Fixed, 0, 0, 1, tank->published->PropertyKey(KeyForDamageRatio)},
        {IRCMRoF, Product, 2, 8, 4, ""},
        {Shield, Sum, 50, 50, 0, ""},
        {Regeneration, Sum, 5, 5, 0, ""},
        {Regeneration, Product, 0.1f, wholeArmor / 10, 0, ""},
    };
    for (const auto& [type, how, by, during, after, key] : cases) {
        SCOPED_TRACE(ToString(type));
        tank->Armor(200);  // to which the first two add
        tank->ApplyEffect({/*id=*/0, type, how, by, /*seconds=*/1000, /*startTime=*/0, BonusType::Consumable, IEIcon::None, 1});
        for (const float expected : {during, after}) {
            EXPECT_EQ(type == Armor ? float(tank->Armor()) : tank->GetParameterForCalc(type), expected);
            const NetValue& told = Realtime().RoomProperty(key);
            if (!key.empty()) {
                EXPECT_EQ(told.Is<int>() ? float(told.As<int>()) : told.As<float>(), expected);
            }
            tank->effects->CancelAllEffects();
        }
    }
}

TEST_F(Battlefield, AShellsEffectAndTheEndOfTimeMeetOnlyTheVehicleTheyName) {
    const auto me = BattleController::MyVehicle();
    const auto other = Tank(2, {0, 0.1f, 0});
    const float plainSpeed = me->MaxSpeedPure();  // the other is of the same model
    const VehicleEffect slowing(/*id=*/0, VehicleEffect::ParameterType::Speed, VehicleEffect::ModifierType::Product, 0.5f, /*seconds=*/1000,
                                /*startTime=*/0, BonusType::ShellEffect, IEIcon::None, 0);
    Dispatcher::Send(EventId::ShellEffect, EventInfo_IE(other->data->playerId, slowing));
    EXPECT_EQ(me->MaxSpeedPure(), plainSpeed);
    Dispatcher::Send(EventId::ShellEffect, EventInfo_IE(me->data->playerId, slowing));
    EXPECT_EQ(me->MaxSpeedPure(), plainSpeed / 2);
    EXPECT_EQ(other->MaxSpeedPure(), plainSpeed) << "only a player's own vehicle heeds it";

    for (int player : {77, other->data->playerId}) BattleController::Instance->VehicleOutOfTime(player);  // 77 is nobody
    EXPECT_TRUE(me->IsAvailable());
    EXPECT_FALSE(other->IsAvailable());
}

TEST(SmartWheel, ItsRayGrowsWithTheTimeInTheAir) {
    const auto wheel = Templates::Build("test", "Wheel : SmartWheelDV mutationOverTimeWithoutGroun=[0:0 2:1]").at(0)->Get<SmartWheelDV>();
    EXPECT_EQ(wheel->CalulateRayCastLenght(), 0);
    SmartWheelDVExtensions::ReloadMutationLevel({wheel}, 2);
    EXPECT_EQ(wheel->CalulateRayCastLenght(), wheel->Wheel::CalulateRayCastLenght());
    Frame::DestroyEverything();
}
