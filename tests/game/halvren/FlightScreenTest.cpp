#include <tuple>

#include "engine/math/Maths.h"
#include "engine/objects/Layers.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/BoxCollider.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/tools/Format.h"
#include "game/hud/cameras/FlightCameraController.h"
#include "game/hud/controls/ThrottleLevel.h"
#include "game/hud/damage/AttackDirectionIndicatorMulti.h"
#include "game/hud/markers/KeptClear.h"
#include "game/hud/markers/ScreenPoint.h"
#include "game/hud/markers/TankIndicators.h"
#include "game/hud/radar/EnemyPointer.h"
#include "game/hud/radar/RadarController.h"
#include "game/hud/radar/RadarPoint.h"
#include "game/hud/sights/ProgressBarSectored.h"
#include "game/link/profile/GameDataModes.h"
#include "game/vehicles/flying/FlightController.h"
#include "tests/game/hud/BattleScreenFixture.h"

namespace {
struct Plane : ShownVehicle<FlightController> {
    float lever = 0;
    float ThrottleLevelInputAxis() override { return lever; }
    void Wants(float speed) { requiredSpeed = speed; }
    void ApplyAvailability() override {
        Dispatcher::Send(EventId::TankAvailabilityChanged, AvailabilityChange{data->playerId, IsAvailable()});
    }
};

struct FlightScreen : BattleScreenFixture<Plane> {
    static constexpr float travel = 240;  // of the throttle's thumb
    Ref<Plane> plane = MakeVehicle(me);
    Ref<SceneObject> screen = Scenes::Find("BattleGUI");
    Ref<Camera> camera = Camera::Main();

    FlightScreen() : BattleScreenFixture("Rig : FlightCamera noise=Noise\nBattleGUI : WarplaneScreen") {
        plane->rb->kinematic = true;
        plane->lookPoint->pose.position = {0, 0, 100};
    }

    static Ref<Plane> Join(int playerId, Vec3 at, int team = 1) {
        const auto other = MakeVehicle(playerId);
        other->rb->kinematic = true;
        other->data->teamId = team;
        other->object.Position(at);
        Dispatcher::Send(EventId::TankJoinedBattle, AboutPlayer{playerId});
        return other;
    }
    Ref<EnemyPointer> PointerTo(const Ref<Plane>& enemy) const {  // none unless it is shown
        for (const auto& pointer : screen->GetBelow<EnemyPointer>())
            if (pointer->Vehicle == enemy) return pointer;
        return {};
    }
    static Ref<BaseSprite> Picture(const Ref<Component>& mark) { return mark->object.GetFirstBelow<BaseSprite>(HiddenToo); }
    static void Launch(int shooter, int target) {
        Dispatcher::Send(EventId::SecondaryWeaponUsed, SecondaryShot{shooter, GunShellInfo::ShellType::Missile_SACLOS, target});
    }
};
}

TEST_F(FlightScreen, TheThrottleFollowsFingersAndKeysAndStaysWhereItIsLeft) {
    Appear(plane);
    const auto throttle = screen->GetFirstBelow<ThrottleLevel>();
    const Vec2 bottom = Place("Thumb");
    Down(bottom), Move(bottom + Vec2{-300, travel / 2}), Up({});
    Step(1);
    EXPECT_NEAR(ThrottleLevel::Value, 0.5, 0.01);
    Down(bottom + Vec2{0, travel * 0.9f}), Up({});
    EXPECT_NEAR(ThrottleLevel::Value, 0.9, 0.01) << "a tap on the bar";

    const auto hold = [&](const char* button) { Down(Place(button)), Step(2), Up({}); };
    hold("btnLower");
    EXPECT_EQ(ThrottleLevel::Value, 0);
    throttle->IsOn = false;
    hold("btnHigher");
    EXPECT_EQ(ThrottleLevel::Value, 0);
    throttle->IsOn = true;
    plane->lever = 1;
    for (int frame = 0; frame < 20; ++frame) StepFrame(1 / 40.0);
    EXPECT_NEAR(ThrottleLevel::Value, 0.5, 0.03) << "half a second, in however many frames";
    Step(2);
    EXPECT_EQ(ThrottleLevel::Value, 1);

    // The slower the vehicle is than it wants to be, the shorter the filler. Wanting no speed at all must not divide by 0.
    const auto filler = throttle->filler->Get<SlicedSprite>();
    plane->lever = 0;
    plane->speed = 50;
    plane->Wants(100);
    Step();
    EXPECT_EQ(filler->dimensions.y, travel / 2);
    plane->speed = 0;
    plane->Wants(0);
    Dispatcher::Send(EventId::MyTankRespawned);
    Step();
    EXPECT_EQ(ThrottleLevel::Value, 0);
    EXPECT_EQ(filler->dimensions.y, 5) << "a sliver still shows that the engine runs";
}

TEST_F(FlightScreen, TheCentredThrottleSpringsBack) {
    Scenes::Find("Throttle")->Destroy();
    Templates::Build("lift", "Lift at=900,0 : CentredThrottleSlider");
    Appear(plane);
    EXPECT_EQ(ThrottleLevel::Value, 0);
    plane->speed = 1;  // as fast as it wants to be, so that the filler has its whole length
    plane->lever = 1;  // keys don't move this thumb
    Down(Place("Thumb")), Move({900, 0});
    EXPECT_EQ(ThrottleLevel::Value, -1);
    const auto filler = Scenes::Find("Lift")->GetFirstBelow<ThrottleLevel>()->filler->Get<SlicedSprite>();
    EXPECT_NEAR(filler->Bounds().max.y - filler->object.Position().y, 0, 0.01) << "it hangs down from the middle";
    EXPECT_NEAR(filler->Bounds().Size().y, travel / 2, 0.01);
    Up({}), Step(0.7);
    EXPECT_EQ(ThrottleLevel::Value, 0);
}

TEST_F(FlightScreen, TheRadarTurnsWithTheVehicleAndKnowsFriends) {
    GameData::gameModes = {GameData::GameMode::Team};
    GameData::Mode(GameData::GameMode::Team);
    const auto mate = Join(2, {-150, 0, 0}, /*team=*/0);  // before the player's own vehicle
    plane->object.Rotation(Quat::Euler(0, 90, 0));
    Dispatcher::Send(EventId::TankJoinedBattle, AboutPlayer{me});
    Appear(plane);
    const auto enemy = Join(3, {0, 80, 300}), far = Join(4, {5000, 0, 0});
    Step(0.3);

    const auto radar = screen->GetFirstBelow<RadarController>();
    const auto dot = [&](int playerId) { return radar->GetItem(playerId); };
    const float metre = RadarController::MaxPointDistance / radar->maxVisibleDistance;  // on the disc
    EXPECT_LT(Distance(dot(2)->object.pose.position, {0, -150 * metre, 0}), 0.01);
    EXPECT_LT(Distance(dot(3)->object.pose.position, {-300 * metre, 0, 0}), 0.01);
    EXPECT_GT(dot(2)->mainPoint->colour.g, dot(2)->mainPoint->colour.r);
    EXPECT_LT(dot(3)->mainPoint->colour.g, dot(3)->mainPoint->colour.r);
    far->data->teamId = mate->data->teamId;
    Step();
    EXPECT_GT(dot(4)->mainPoint->colour.g, dot(4)->mainPoint->colour.r) << "this one turns out to be a friend later";
    EXPECT_NEAR(dot(4)->object.pose.position.Length(), RadarController::MaxPointDistance, 10) << "it waits on the rim";
    EXPECT_FALSE(PointerTo(mate));
    EXPECT_FALSE(dot(me));

    // The enemy who last fired a missile at the player, or at whom the player last fired one, stands out.
    Launch(3, me), Launch(4, 2);
    EXPECT_EQ(dot(3)->mainPoint->scale.x, 1.5);
    Launch(me, 4);
    EXPECT_EQ(dot(3)->mainPoint->scale.x, 1);
    enemy->IsAvailable(false);
    EXPECT_FALSE(dot(3)->object.Active());
    Dispatcher::Send(EventId::TankLeftTheGame, AboutPlayer{3});
    EXPECT_FALSE(dot(3));
}

TEST_F(FlightScreen, ArrowsPointToTheNearestEnemiesOutOfView) {
    Appear(plane);
    const auto ahead = Join(2, {70, 0, 100}), right = Join(3, {100, 0, 0}), above = Join(4, {0, 200, 0}), behind = Join(5, {50, 0, -300}),
               left = Join(6, {-400, 0, 0}), sixth = Join(7, {-300, 500, 0});
    Step();
    // The five nearest can have an arrow. The one ahead is among them, but in view.
    EXPECT_FALSE(PointerTo(ahead));
    EXPECT_FALSE(PointerTo(sixth));
    for (const auto& [enemy, way, alpha] :
         {std::tuple{right, Vec3::Right, 1.f}, {above, Vec3::Up, 0.9f}, {behind, Vec3::Right, 0.8f}, {left, -Vec3::Right, 0.7f}}) {
        EXPECT_LT(Angle(PointerTo(enemy)->object.pose.rotation.Up(), way), 5);
        for (const auto& part : PointerTo(enemy)->object.GetBelow<BaseSprite>()) EXPECT_FLOAT_EQ(part->colour.a, alpha);
    }
    EXPECT_GT(PointerTo(right)->object.pose.scale.x, 1.5f * PointerTo(left)->object.pose.scale.x);

    // An enemy who has fired a missile at the player stands out. When an enemy is destroyed, the sixth gets that arrow.
    Launch(6, me);
    right->IsAvailable(false);
    Step();
    EXPECT_FALSE(PointerTo(right));
    EXPECT_TRUE(PointerTo(sixth));
    EXPECT_EQ(Picture(PointerTo(left))->colour.a, 1);
    EXPECT_FLOAT_EQ(Picture(PointerTo(left))->scale.x / Picture(PointerTo(sixth))->scale.x, 1.25);
}

// All enemies are to the right, each a little higher or lower in every frame. Their arrows lie side by side, and none jumps to and fro.
TEST_F(FlightScreen, ArrowsTheSameWayStandSideBySide) {
    Appear(plane);
    std::vector<Ref<Plane>> enemies;
    for (int id = 2; id < 7; ++id) enemies.push_back(Join(id, {50.f * float(id), 0, 0}));
    std::vector<Vec3> before;
    for (int frame = 0; frame < 60; ++frame) {
        for (const auto& enemy : enemies) enemy->object.pose.position.y = (frame + enemy->data->playerId) % 2 ? 2 : -2;
        Step();
        std::vector<Vec3> places;
        for (const auto& enemy : enemies) {
            const Vec3 place = PointerTo(enemy)->object.Position();
            for (const Vec3 other : places) EXPECT_GT(Distance(place, other), 50);
            places.push_back(place);
        }
        for (size_t i = 0; i < before.size(); ++i) EXPECT_LT(Distance(before[i], places[i]), 30) << "arrow " << i;
        before = places;
    }
}

TEST_F(FlightScreen, ArrowsStandBesideTheOwnPlaneAndNotUnderThumbsOrWords) {
    Appear(plane);
    const Box ownPlane{{700, 0, -1}, {1220, 500, 1}};  // where the camera shows it
    const auto enemy = Join(2, {0, 100, -1});
    for (int degrees = 5; degrees < 360; degrees += 10) {
        enemy->object.Position(Quat::Euler(0, 0, degrees).Up() * 100 - Vec3::Forward);
        for (int line = 0; line < 3; ++line) Dispatcher::Send(EventId::BattleChatCommand, ChatCall{2, 1});  // the list is full
        Step(0.3);
        const Box arrow = Box::Around(PointerTo(enemy)->object.Position(), {84, 84, 1});  // its picture's size
        EXPECT_FALSE(ownPlane.Overlaps(arrow) || KeptClear::Covers(arrow)) << degrees;
    }
}

TEST_F(FlightScreen, ANameStandsBelowItsPlaneWhereASignIsAboveIt) {
    Appear(plane);
    const auto enemy = Join(2, {0, 0, 100});
    const auto name = TankIndicators::AddIndicator(enemy);
    for (const bool isCovered : {false, true}) {
        const Vec3 bar = name->progressBar->object.Position();
        if (isCovered)
            Templates::Build("sign", Format("Sign at={0},{1} : SlicedSprite dimensions=20,20 + KeptClear", int(bar.x), int(bar.y)));
        Step();
        const float above = name->NameOnScreen().Centre().y - ScreenPoint(enemy->object.Position())->y;
        EXPECT_EQ(above < 0, isCovered);
    }
}

TEST_F(FlightScreen, ANameStandsOverItsPlaneHoweverThePlayerLies) {
    Appear(plane);
    const auto enemy = Join(2, {0, 0, 60});
    SceneObject::Create("IndicatorPoint", &enemy->object)->pose.position = {0, 5, 0};
    const auto name = TankIndicators::AddIndicator(enemy);
    for (const float roll : {0.f, 90.f, 180.f}) {
        plane->object.Rotation(Quat::Euler(0, 0, roll));
        Step(2);
        EXPECT_GT(name->NameOnScreen().min.y - ScreenPoint(enemy->object.Position())->y, 50) << roll;
    }
}

TEST_F(FlightScreen, NoArrowCoversWords) {
    Appear(plane);
    const auto enemy = Join(2, {100, 0, 0});
    Step();
    auto arrows = PointerTo(enemy)->object.GetBelow<BaseSprite>();
    for (const auto& hit : screen->GetBelow<AttackDirectionIndicatorMulti>(HiddenToo)) arrows.push_back(hit->sprIndicator);
    const auto words = screen->GetBelow<TextMesh>(HiddenToo);
    EXPECT_GT(words.size(), 20);
    for (const auto& text : words)
        for (const auto& arrow : arrows) EXPECT_LT(arrow->sortingOrder, text->sortingOrder) << text->object.Path();
}

TEST_F(FlightScreen, TheCameraSwingsAfterThePlaneAndNeitherLeapsNorComesTooNear) {
    const auto ground = SceneObject::Create("Ground");
    ground->layer = Layers::Named("Terrain");
    ground->pose.position = {0, -54, 0};
    ground->Add<BoxCollider>()->size = {1000, 100, 1000};  // its surface lies 4 m below the plane
    Appear(plane);
    plane->BodyMeshBounds = {{-4, -1, -5}, {4, 2, 5}};
    plane->object.Rotation(Quat::Euler(-70, 0, 0));  // its tail is in the ground now
    Step();
    EXPECT_GT(Angle(camera->object.Rotation().Forward(), plane->object.Rotation().Forward()), 45);
    const auto distance = [&] { return Distance(camera->object.Position(), plane->object.Position()); };
    // The ground pushes the camera towards the plane, but from nearer than 17 m a hull of this size would fill the picture.
    for (int frame = 0; frame < 120; ++frame) {
        const float before = distance();
        Step();
        ASSERT_GT(distance(), 16) << frame;
        ASSERT_LT(before - distance(), 2) << frame;
    }
    EXPECT_LT(distance(), 18);

    plane->object.Position({0, 100, 0});
    plane->speed = plane->MaxSpeed();
    Step(12);  // until the camera no longer trembles
    EXPECT_LT(Distance(camera->object.Position(), plane->object.World().Point(plane->cameraPosition)), 0.01);
    EXPECT_EQ(camera->fieldOfView, FlightCameraController::FlightCamInstance->acceleratedCamFOV);
}

TEST_F(FlightScreen, AHitJoltsTheCameraOnceAndDeathEndsThat) {
    Appear(plane);
    Join(2, {100, 0, 0});
    const auto rig = FlightCameraController::FlightCamInstance;
    const auto hit = [](int victim) {  // the first event jolts the camera, the second brings noise onto the screen
        Dispatcher::Send(EventId::ShellHit, TakenHit{victim, 10, 2});
        Dispatcher::Send(EventId::TankTakesDamage, TakenHit{victim, 10, 2});
    };
    hit(2);
    Dispatcher::Send(EventId::TankTakesDamage, TakenHit{me, -10});
    EXPECT_FALSE(rig->IsDamageShaking || rig->noiseEffect->Active()) << "another's hit, and a repair";
    hit(me), Step(0.05);
    EXPECT_LT(camera->object.pose.position.x, -0.1) << "away from the attacker";
    Step(0.15), hit(me), Step(0.45);
    EXPECT_FALSE(rig->IsDamageShaking || rig->noiseEffect->Active()) << "the second hit adds nothing";

    hit(me), Step(0.05);
    ASSERT_TRUE(rig->noiseEffect->Active());
    Dispatcher::Send(EventId::TankKilled, Kill{me, 2});
    EXPECT_FALSE(rig->IsDamageShaking || rig->noiseEffect->Active());
    EXPECT_EQ(camera->object.pose.position, plane->cameraPosition);
}

TEST_F(FlightScreen, TheKillerIsSeenFromBehindAtOnce) {
    Appear(plane);
    const auto killer = Join(2, {100, 0, 0});
    killer->object.Rotation(Quat::Euler(0, 150, 0));
    Dispatcher::Send(EventId::TankKilled, Kill{me, 2});
    Dispatcher::Send(EventId::DeathAnimationDone);
    Step(0.02);
    EXPECT_LT(Angle(camera->object.Rotation().Forward(), killer->object.Rotation().Forward()), 45);
}

TEST_F(FlightScreen, AHitBringsTheCameraNoNearerThanTheRockBehindThePlaneDid) {
    const auto rock = SceneObject::Create("Rock");
    rock->layer = Layers::Named("Terrain");
    rock->pose.position = {0, 0, -24};
    rock->Add<BoxCollider>()->size = {200, 200, 20};
    Appear(plane);
    Step(5);
    const auto distance = [&] { return Distance(camera->object.Position(), plane->object.Position()); };
    const float before = distance();
    EXPECT_LT(before, plane->cameraPosition.Length() - 2);
    for (int hit = 0; hit < 5; ++hit) {
        FlightCameraController::FlightCamInstance->DamageShake(Vec3::Right);
        Step(0.2);
        EXPECT_NEAR(distance(), before, 0.1f);
        Step(0.4);
    }
}

TEST_F(FlightScreen, TheRingFillsBySectorsAndGoesDarkWithItsTarget) {
    Templates::Build("sight", "Ring : LockOnRing");
    const auto ring = Scenes::Find("Ring")->Get<ProgressBarSectored>();
    const auto lit = [&] { return std::ranges::count_if(ring->sectors, [](auto& sector) { return sector->colour.a > 0; }); };
    for (const auto& [progress, sectors, circle] :
         {std::tuple{0.3f, 2, "sight auto"}, {1.2f, 8, "sight auto red"}, {0.f, 0, "sight auto"}}) {
        ring->Percentage(progress);
        Step(0.1);
        EXPECT_EQ(lit(), sectors);
        EXPECT_EQ(ring->externalCircle->picture, circle);
    }
}
