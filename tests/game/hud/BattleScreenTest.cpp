#include "engine/device/Preferences.h"
#include "engine/drawing/ScreenArea.h"
#include "engine/math/Maths.h"
#include "engine/objects/Layers.h"
#include "engine/physics/BoxCollider.h"
#include "engine/rooms/Rooms.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/GroupAlpha.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/report/BattleServer.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/gui/labels/Counter.h"
#include "game/gui/labels/ProgressBar.h"
#include "game/gui/pages/IActivated.h"
#include "game/hud/cameras/GroundCamera.h"
#include "game/hud/cameras/ZoomButton.h"
#include "game/hud/chat/BattleChatPanel.h"
#include "game/hud/chat/BattleChatPanelItem.h"
#include "game/hud/controls/JoystickController.h"
#include "game/hud/controls/SwapableControls.h"
#include "game/hud/damage/AttackDirectionIndicatorMulti.h"
#include "game/hud/markers/ScreenPoint.h"
#include "game/hud/markers/TankIndicators.h"
#include "game/hud/minimap/Minimap.h"
#include "game/hud/minimap/MinimapTankIcon.h"
#include "game/hud/modules/Module_TurretRotationIndicator.h"
#include "game/hud/panels/BattleGUI.h"
#include "game/hud/panels/BattleQuestUI.h"
#include "game/hud/panels/BattleSettings.h"
#include "game/hud/panels/StatTable.h"
#include "game/hud/panels/StatTableRow.h"
#include "game/hud/sights/GunSightBase.h"
#include "game/link/profile/BattleCounters.h"
#include "game/link/profile/GameDataModes.h"
#include "game/link/requests/HttpManager.h"
#include "game/vehicles/base/PlayerControls.h"
#include "game/vehicles/weapons/AimingController.h"
#include "tests/game/hud/BattleScreenFixture.h"

namespace {
using Dummy = ShownVehicle<VehicleController>;

struct BattleScreen : BattleScreenFixture<Dummy> {
    static constexpr float reach = 128 - 44;  // of the left stick: half of its ground without the border
    Ref<Dummy> tank = MakeVehicle(me);

    BattleScreen()
        : BattleScreenFixture(
              "Eye tag=MainCamera : Camera + GroundCamera\n"
              "MapCornerBL at=-138,0,-138\n    MapCornerTR at=276,0,276\n"  // a metre is a unit of the minimap
              "BattleGUI : BattleScreenDV") {
        Appear(tank);
    }
};
}

TEST_F(BattleScreen, TheStickHasADeadZoneAndKeepsItsFinger) {
    const Vec2 middle = Place("LeftJoystick/Ground");
    Down(middle);
    const struct {
        Vec2 moved, expected;
    } cases[] = {
        {{0.05f, 0.2f}, {0, 0}}, {{0.08f, 0.31f}, {0.08f, 0.31f}}, {{-0.5f, 0}, {-0.5f, 0}}, {{1, 1}, {0.707f, 0.707f}}, {{0, -8}, {0, -1}},
    };
    for (const auto& [moved, expected] : cases) {
        Move(middle + moved * reach);
        // The axes change in the same frame.
        EXPECT_NEAR(Bravik::Input::GetAxis("Turn Left/Right"), expected.x, 0.005f) << moved.x << "," << moved.y;
        EXPECT_NEAR(Bravik::Input::GetAxis("Move Forward/Backward"), expected.y, 0.005f) << moved.x << "," << moved.y;
    }
    Up(middle);
    EXPECT_EQ(Axis("Move Forward/Backward"), 0);

    // However large the player makes the dead zone, a stick that is pushed to its edge works.
    Preferences::SetFloat("MoveJDeadZoneY", 1);
    Scenes::Find("LeftJoystick")->Get<JoystickController>()->BeforeFirstFrame();
    Down(middle), Move(middle + Vec2{reach, reach});
    EXPECT_NEAR(Axis("Move Forward/Backward"), 0.707f, 0.005f);
}

// Thumbs rest there while the battle loads, and before each respawn.
TEST_F(BattleScreen, TheStickTakesAThumbThatWaitsForIt) {
    const Vec2 stick = Place("LeftJoystick/Ground");
    StatTable::Show(BattleController::GameStat(), StatTable::TableState::AfterDeath);
    Step();
    Down(stick, 1), Down({1000, 600}, 2);
    StatTable::Hide();
    Step(0.1);
    Move(stick + Vec2{0, reach}, 1);
    EXPECT_NEAR(Axis("Move Forward/Backward"), 1, 0.01f);
    Up(stick, 1);
    EXPECT_EQ(Axis("Move Forward/Backward"), 0);
    Move(stick + Vec2{0, reach}, 2);
    EXPECT_EQ(Axis("Move Forward/Backward"), 0) << "a finger that glides over it is for the turret";
}

TEST_F(BattleScreen, AThumbBesideTheSticksPictureOnlyDrives) {
    const Vec2 stick = Place("LeftJoystick/Ground");
    Down(stick + Vec2{-160, 150}), Move(stick + Vec2{reach, 0});
    EXPECT_NEAR(Axis("Turn Left/Right"), 1, 0.01f);
    EXPECT_EQ(Axis("Turret Rotation"), 0);
}

TEST_F(BattleScreen, ThumbsDriveAimAndFireAtOnce) {
    const Vec2 stick = Place("LeftJoystick/Ground"), fire = Place("FireButton"), free{1000, 600};
    Down(stick, 1), Move(stick + Vec2{0, reach}, 1);
    Down(free, 2), Move(free + Vec2{120, 0}, 2);
    EXPECT_NEAR(Axis("Turret Rotation"), 0.5f, 0.01f) << "240 units are the whole way";
    Down(fire, 3);
    Move(fire + Vec2{-90, 0}, 3);
    EXPECT_TRUE(Bravik::Input::GetButton("Fire Primary"));
    EXPECT_NEAR(Axis("Turret Rotation"), 0.5f, 0.01f) << "the finger on the button is another one";
    EXPECT_NEAR(Axis("Move Forward/Backward"), 1, 0.01f);

    Up(free, 2), Up(fire, 3);
    EXPECT_NEAR(Axis("Turret Rotation"), 0.5f, 0.01f) << "it turns on for a moment: a short swipe would hardly move it";
    Step(0.4);
    EXPECT_EQ(Axis("Turret Rotation"), 0);
    EXPECT_FALSE(Bravik::Input::GetButton("Fire Primary"));
    EXPECT_NEAR(Axis("Move Forward/Backward"), 1, 0.01f);
}

TEST_F(BattleScreen, TheButtonThatCentresTheTurretTakesNoFingerUnseen) {
    const auto& button = BattleGUI::Instance->object.GetFirstBelow<Module_TurretRotationIndicator>(HiddenToo)->uiitem;
    const Vec2 place{button->object.Position().x, button->object.Position().y};
    Down(place), Move(place - Vec2{120, 0});
    EXPECT_NEAR(Axis("Turret Rotation"), -0.5f, 0.01f);
    Up(place), Step(0.5);

    tank->turret->pose.rotation = Quat::Euler(0, 90, 0);  // only now is there something to centre, so the button shows
    Step(0.5);
    Down(place), Move(place - Vec2{120, 0});
    EXPECT_TRUE(button->IsPressed());
    EXPECT_EQ(Axis("Turret Rotation"), 0);
    Up(place);

    Preferences::SetInt("TurretButtonActive", 0);
    Step();
    Down(place), Move(place - Vec2{120, 0});
    EXPECT_NEAR(Axis("Turret Rotation"), -0.5f, 0.01f) << "the player has switched it off";
}

// The ways that the hangar's settings offer, numbered as in TypeJoystick: 0 and 1 react to sideways swipes, 3 to upward ones, 2 to both.
// The battle's own settings have a switch for only one of them, and must keep the others when they close.
TEST_F(BattleScreen, EveryWayOfTheSettingsTurnsTheTurret) {
    for (const auto& [way, moved] :
         {std::pair<int, Vec2>{0, {200, 0}}, {1, {200, 0}}, {2, {0, 200}}, {2, {200, 0}}, {2, {200, -150}}, {3, {0, 200}}}) {
        Preferences::SetInt("TurretControlType", way);
        BattleSettings::Instance->WhenWoken();  // reads it
        BattleSettings::SetActive(true);
        BattleSettings::SetActive(false);
        Step();
        Down({1000, 600}), Move(Vec2{1000, 600} + moved * 0.5f), Move(Vec2{1000, 600} + moved);
        EXPECT_GT(Axis("Turret Rotation"), 0.1f) << "way " << way;
        Up(Vec2{1000, 600} + moved);
    }
}

TEST_F(BattleScreen, AWindowTakesTheTurretOutOfTheHand) {
    Down({1000, 600}), Move({1200, 600});
    EXPECT_GT(Axis("Turret Rotation"), 0.5f);
    BattleSettings::SetActive(true);
    Step();
    Up({1200, 600});
    BattleSettings::SetActive(false);
    Step();
    EXPECT_EQ(Axis("Turret Rotation"), 0);
}

// Behind a window, the player goes on driving, but neither aims nor fires.
TEST_F(BattleScreen, AWindowTakesTheControlsAway) {
    for (const Key key : {Key::W, Key::E, Key::Space}) RawInput::Take({RawEvent::Kind::KeyDown, int(key), {}, {}});
    for (const bool isCovered : {false, true}) {
        BattleSettings::SetActive(isCovered);
        Step();
        EXPECT_EQ(PlayerControls::GetAxis("Move Forward/Backward"), 1);
        EXPECT_EQ(PlayerControls::GetAxis("Turret Rotation"), isCovered ? 0 : 1);
        EXPECT_EQ(PlayerControls::GetButton("Fire Primary"), !isCovered);
    }
}

TEST_F(BattleScreen, TwoQuickTapsAreADoubleTap) {
    const auto touch = [](Vec2 way) {
        Down({1000, 600}), Move(Vec2{1000, 600} + way), Up(Vec2{1000, 600} + way);
        return Bravik::Input::GetButton("Double Tap");
    };
    const Vec2 roll{10, 5}, swipe{0, 90};
    EXPECT_FALSE(touch(roll));
    Step(0.2);
    EXPECT_TRUE(touch(roll));
    InputMap::Update();
    EXPECT_FALSE(Bravik::Input::GetButton("Double Tap")) << "it would fire on and on";
    Step(1);
    EXPECT_FALSE(touch(roll));
    Step(1);
    EXPECT_FALSE(touch(swipe));
    EXPECT_FALSE(touch(swipe)) << "the turret would turn back to the front";
}

// The battle controller opens the table, and the table closes itself, with one press each.
TEST_F(BattleScreen, BackOpensAndClosesTheTableOnce) {
    for (int round = 0; round < 2; ++round) {
        Press(Key::Escape);
        EXPECT_TRUE(StatTable::OnScreen());
        EXPECT_EQ(StatTable::State(), StatTable::TableState::Quit);
        Press(Key::Escape);
        EXPECT_FALSE(StatTable::OnScreen());
    }
    BattleSettings::SetActive(true);
    Press(Key::Escape);
    EXPECT_FALSE(BattleSettings::OnScreen());
    EXPECT_FALSE(StatTable::OnScreen());
}

// Players may ask to leave and then stay. In that case, the whole wait for the respawn begins again.
TEST_F(BattleScreen, ADeadPlayerMayCancelTheExit) {
    using enum StatTable::TableState;
    GameData::respawnTime = 8;
    const auto& table = StatTable::instance;
    tank->IsAvailable(false);
    StatTable::Show(BattleController::GameStat(), AfterDeath);
    Step(3.1);
    EXPECT_EQ(table->counter->CurrentCount(), 5);

    table->OnExitToHangarClick();
    EXPECT_EQ(StatTable::State(), ExitWaiting);
    StatTable::Show(BattleController::GameStat(), AfterDeath);
    EXPECT_EQ(StatTable::State(), ExitWaiting) << "nothing hides the way out";
    Step(1);
    table->QuitCancel();
    EXPECT_EQ(StatTable::State(), AfterDeath);
    Step(0.1);
    EXPECT_EQ(table->counter->CurrentCount(), 8);
}

// It is sold once, however often the table comes up before the respawn, and not at all if the battle ends first.
TEST_F(BattleScreen, ABonusForTheNextLifeIsSoldOnce) {
    const auto& table = StatTable::instance;
    GameData::respawnTime = 8;
    ProfileInfo::gold = 20;
    tank->IsAvailable(false);
    const auto goldAfterTap = [&] {
        Step(1);
        if (const auto button = Widgets::FindItem("btnBuyBonusAttack")) Down(*button), Up(*button);
        return ProfileInfo::Gold();
    };
    const auto die = [] { StatTable::Show(BattleController::GameStat(), StatTable::TableState::AfterDeath); };
    die();
    EXPECT_EQ(goldAfterTap(), 19);
    table->OnExitToHangarClick();
    table->QuitCancel();
    EXPECT_EQ(goldAfterTap(), 19);

    Dispatcher::Send(EventId::MyTankRespawned);
    die();
    EXPECT_EQ(goldAfterTap(), 17) << "the second one costs 2";
    Dispatcher::Send(EventId::MyTankRespawned);
    GameData::respawnTime = BattleController::TimeRemaining();
    die();
    EXPECT_EQ(goldAfterTap(), 17);
}

// The player comes back alive, so no countdown from before may run out in the new life.
TEST_F(BattleScreen, ADropEndsWhatThePlayerWaitsFor) {
    using enum StatTable::TableState;
    const auto& table = StatTable::instance;
    for (const auto waited : {AfterDeath, ExitWaiting}) {
        StatTable::Show(BattleController::GameStat(), waited);
        Dispatcher::Send(EventId::BeforeReconnecting);
        EXPECT_FALSE(StatTable::OnScreen() || table->counter->IsActive() || table->exitCounter->IsActive());
        StatTable::Show(BattleController::GameStat(), Quit);
        EXPECT_TRUE(StatTable::OnScreen());
        StatTable::Hide();
        EXPECT_EQ(StatTable::State(), None) << "a hidden table must not keep the offer of more time away";
    }
}

// Neither the countdown to the respawn, nor a wreck that burns out late, nor a cancelled exit may replace it.
TEST_F(BattleScreen, APlayerWhoIsDeadAtTheEndKeepsTheFinalTable) {
    using enum StatTable::TableState;
    const auto& table = StatTable::instance;
    const auto show = [](StatTable::TableState state) { StatTable::Show(BattleController::GameStat(), state); };
    tank->IsAvailable(false);
    show(AfterDeath);
    Dispatcher::Send(EventId::BattleEnd, EventInfo_I(BattleController::EndBattleCause::Timeouted));
    show(BattleEnd);
    EXPECT_FALSE(table->counter->IsActive());
    show(AfterDeath);
    EXPECT_EQ(StatTable::State(), BattleEnd);

    show(ExitWaiting);
    table->QuitCancel();
    EXPECT_EQ(StatTable::State(), BattleEnd);
    EXPECT_TRUE(StatTable::OnScreen());
}

// Players see who destroyed them before the table covers the picture.
TEST_F(BattleScreen, TheTableLeavesTimeToSeeADeath) {
    const auto& table = StatTable::instance;
    StatTable::Show(BattleController::GameStat(), StatTable::TableState::AfterDeath);
    EXPECT_EQ(table->curtain.front()->alpha, 0);
    EXPECT_FALSE(table->afterDeathPart->Active()) << "a finger that was going elsewhere would buy something";
    Step(2.1);
    EXPECT_TRUE(table->afterDeathPart->Active());
    EXPECT_EQ(table->curtain.front()->alpha, 1);

    StatTable::Show(BattleController::GameStat(), StatTable::TableState::BattleEnd);
    EXPECT_EQ(table->curtain.front()->alpha, 1);
}

// Players who are destroyed go on tapping the controls for a moment. On all screens, these are in the lower 70 %, for both hands.
TEST_F(BattleScreen, NothingIsSoldAndNobodyLeavesBelowFightingThumbs) {
    using enum StatTable::TableState;
    ProfileInfo::gold = 20;
    for (const int height : {1080, 1440}) {
        ScreenArea::Size(1920, height);
        for (const auto state : {AfterDeath, BattleEnd, Quit}) {
            StatTable::Show(BattleController::GameStat(), state);
            Step(0.5);
            for (int x = 50; x < 1920; x += 100)
                for (int y = 50; y < height * 7 / 10; y += 100) {
                    const Vec2 thumb{float(x), float(y)};
                    Down(thumb), Up(thumb);
                    ASSERT_TRUE(ProfileInfo::Gold() == 20 && StatTable::State() == state) << x << "," << y << " of " << height;
                }
        }
    }
}

// The table has ten rows, and the player's own is always among them.
TEST_F(BattleScreen, TheTableShowsTheBestAndThePlayer) {
    for (int id = 2; id <= 12; ++id) {
        MakeVehicle(id);
        BattleController::gameStat[id]->score = 100 * id;
    }
    StatTable::Show(BattleController::GameStat(), StatTable::TableState::BattleEnd);
    constexpr float rowHeight = 58;
    std::map<int, std::string> shown;  // by place
    for (const auto& name : StatTable::instance->tableBody->GetBelow<TextMesh>())
        if (name->object.name == "lblName") shown[RoundToInt(-name->object.Parent()->pose.position.y / rowHeight)] = *name->text;
    ASSERT_EQ(shown.size(), 10u);
    EXPECT_EQ(shown[0], "Player 12");
    EXPECT_EQ(shown[8], "Player 4");
    EXPECT_EQ(shown[9], "Player 1");
    EXPECT_EQ(BattleCounters::MyVehicleRank, BattleCounters::noRank)  // which the battle's end sets, not the table
        << "the table gives no place: the best player of a losing team would be told of a victory";
}

// The rules allow up to twenty players. Each has a row on the screen, below the buttons, and no row covers another.
TEST_F(BattleScreen, TheTableHasRoomForTwenty) {
    for (const auto mode : {GameData::GameMode::Deathmatch, GameData::GameMode::Team}) {
        SCOPED_TRACE(ToString(mode));
        GameData::maxPlayers = 20;
        GameData::gameModes = {mode};
        GameData::Mode(mode);
        const auto table = Templates::Build("table", "Table at=960,540 : StatisticsTable").at(0)->Get<StatTable>();
        for (int id = 2; id <= 20; ++id) {
            MakeVehicle(id);
            BattleController::gameStat[id]->teamId = mode == GameData::GameMode::Team ? (id + 1) % 2 : 0;
        }
        StatTable::Show(BattleController::GameStat(), StatTable::TableState::Quit);

        const float buttons = 540 + 290;  // above the middle of the table
        std::vector<Box> rows;
        for (const auto& row : table->object.GetBelow<StatTableRow>()) {
            const Vec2 size = row->object.Child("Ground")->Get<SlicedSprite>()->dimensions;
            const Box place = Box::Around({}, {size.x, size.y, 1}).Moved(row->object.World());
            EXPECT_TRUE(place.min.x >= 0 && place.max.x <= 1920 && place.min.y >= 0 && place.max.y < buttons)
                << place.min.x << "," << place.min.y;
            for (const Box& other : rows) EXPECT_FALSE(other.Overlaps(place)) << place.min.x << "," << place.min.y;
            rows.push_back(place);
        }
        EXPECT_EQ(rows.size(), 20u);
        table->object.Destroy();
        Step();
    }
}

// The turret turns past walls and houses, which turn to glass: the vehicle keeps its place and size in the picture.
TEST_F(BattleScreen, WallsDoNotMoveTheCamera) {
    const auto wall = [](Vec3 at, Vec3 size) {
        const auto made = SceneObject::Create("Wall");
        made->pose.position = at;
        made->Add<BoxCollider>()->size = size;
    };
    const auto eye = Camera::Main();
    const Vec3 gun = tank->gun->Position();
    Step(12);
    const Vec3 usual = eye->WorldToViewport(gun);
    wall({0, 5, -4.5f}, {12, 10, 2});
    wall({7, 5, 6}, {3, 10, 3});
    wall({-8, 1, 0}, {6, 12, 30});
    for (int degrees = 0; degrees < 720; ++degrees) {
        tank->turret->pose.rotation = Quat::Euler(0, float(degrees), 0);
        Step();
        EXPECT_LT(Distance(eye->WorldToViewport(gun), usual), 0.01f) << "at " << degrees;
    }
}

// Uphill, the gun points above what the camera sees from its usual place. On level ground, the view is as before.
TEST_F(BattleScreen, TheSightStaysInThePictureOnASlope) {
    const auto eye = Camera::Main();
    Step(2);
    const Vec3 usual = eye->object.Rotation().Forward();
    const auto sightAt = [&](float slope) {
        tank->object.Rotation(Quat::Euler(-slope, 0, 0));
        Step(2);
        return eye->WorldToViewport(tank->gun->Position() + tank->gun->Rotation().Forward() * 500).y;
    };
    for (float slope : {10.f, 20.f, 27.f}) {
        EXPECT_LT(sightAt(slope), 0.9f) << "behind the clock, at " << slope;
        EXPECT_GT(eye->WorldToViewport(tank->gun->Position()).y, 0.05f) << "the vehicle, at " << slope;
    }
    sightAt(0);
    EXPECT_LT(Distance(eye->object.Rotation().Forward(), usual), 0.01f);

    const auto wall = SceneObject::Create("Wall");
    wall->layer = Layers::Named("Default");
    wall->pose.position = {0, 5, -4.5f};
    wall->Add<BoxCollider>()->size = {12, 10, 2};
    for (float slope : {0.f, 10.f, 20.f}) EXPECT_LT(sightAt(slope), 0.9f) << "with its back to a wall, at " << slope;
}

// On a slope, the gun points into the grass. The telescope shows what lies beyond it, and still the sight.
TEST_F(BattleScreen, TheTelescopeLooksOverTheGround) {
    const auto ground = SceneObject::Create("Ground");
    ground->layer = Layers::Named("Terrain");
    ground->pose.position = {0, -1, 0};
    ground->Add<BoxCollider>()->size = {900, 2, 900};
    tank->object.Rotation(Quat::Euler(4, 0, 0));
    Dispatcher::Send(EventId::ChangeZoomState);
    Step(2);
    const auto eye = Camera::Main();
    EXPECT_GT(eye->WorldToViewport({0, 0, 150}).y, 0.3f);
    EXPECT_GT(eye->WorldToViewport(tank->gun->Position() + tank->gun->Rotation().Forward() * 25).y, 0.15f);
}

TEST_F(BattleScreen, TheZoomGoesOnAndOffOnce) {
    const auto& camera = BattleCamera::Instance;
    Dispatcher::Send(EventId::MainTankAppeared);  // as after a reconnection
    const auto button = Place("sprZoom");
    Down(button), Up(button);
    EXPECT_TRUE(camera->IsZoomed());
    Step(0.5);
    EXPECT_FALSE(tank->IsVisible());
    EXPECT_NEAR(Camera::Main()->fieldOfView, 10, 0.1f);

    // The table is opaque, so opening it ends the zoom.
    StatTable::Show(BattleController::GameStat(), StatTable::TableState::Quit);
    EXPECT_FALSE(camera->IsZoomed());
    Step(0.5);
    EXPECT_TRUE(tank->IsVisible());
    EXPECT_NEAR(Camera::Main()->fieldOfView, 60, 0.1f);

    // So does being destroyed when there is no killer to look at.
    const auto light = ZoomButton::Instance->activationScript;
    Dispatcher::Send(EventId::ChangeZoomState);
    EXPECT_TRUE(light->Activated());
    Dispatcher::Send(EventId::TankKilled, Kill{me, me});
    Dispatcher::Send(EventId::DeathAnimationDone);
    EXPECT_FALSE(light->Activated());
}

// The sights of the other editions. Each marks its target, and has no mark once the player is destroyed.
TEST_F(BattleScreen, EverySightMarksItsTarget) {
    const Vec3 target{4, 2, 40};
    for (const std::string kind :
         {"Module_GunSightYS gunsightWrapper=Mark", "Module_GunSightQL targetGunSight=Mark", "Module_GunSightPZ gunsightWrapper=Mark",
          "Module_GunSightOV staticGunsight=Part targetGunsight=Mark innerSprite=Part outerSprite=Part",
          "Module_GunSightNG gunsightWrapper=Mark leftBrace=Part rightBrace=Part sprCrosshair=Part targetLockGunsightWrapper=Part "
          "targetLockGunsight=Part",
          "Module_GunSightHV staticGunSightWrapper=Part targetGunSightWrapper=Mark targetLockedBar=Part"}) {
        SCOPED_TRACE(kind);
        const auto sight = Templates::Build("sight", "Sight : " + kind +
                                                         " wrapper=All\n"
                                                         "    All : StateEventSender\n"
                                                         "        Mark : SlicedSprite picture=panel\n"
                                                         "        Part : SlicedSprite picture=panel + ProgressBarSectored externalCircle=.")
                               .at(0);
        const auto mark = sight->Child("All/Mark");
        Dispatcher::Send(EventId::MainTankAppeared);
        Dispatcher::Send(EventId::TargetAimed, AimedTarget{me, 2, true});
        Step();
        sight->Get<GunSightBase>()->ShowTargetGunSight(target, 40);
        EXPECT_TRUE(mark->Shown());
        EXPECT_LT(Distance(mark->Position(), *ScreenPoint(target)), 1);

        Dispatcher::Send(EventId::TargetAimed, AimedTarget{me, 2, false});
        sight->Get<GunSightBase>()->HideStaticGunSight();
        sight->Get<GunSightBase>()->HideTargetGunSight();
        Dispatcher::Send(EventId::TankKilled, Kill{me, 2});
        Step();
        EXPECT_FALSE(mark->Shown());
        sight->Destroy();
    }
}

// The camera shows the killer until they leave, and the player's own vehicle after its respawn.
TEST_F(BattleScreen, TheCameraFollowsLifeAndDeath) {
    const auto killer = MakeVehicle(2);
    killer->object.pose.position = {50, 0, 50};
    const auto sees = [](const Ref<Dummy>& vehicle) {
        Step(1);
        return Distance(Camera::Main()->object.Position(), vehicle->object.Position()) < 15;
    };
    EXPECT_TRUE(sees(tank));
    Dispatcher::Send(EventId::TankKilled, Kill{me, 2});
    Dispatcher::Send(EventId::DeathAnimationDone);
    EXPECT_TRUE(sees(killer));
    EXPECT_FALSE(tank->IsVisible()) << "its wreck is there instead";
    Dispatcher::Send(EventId::TankLeftTheGame, AboutPlayer{2});
    EXPECT_FALSE(sees(killer));
    Dispatcher::Send(EventId::MyTankRespawned);
    EXPECT_TRUE(sees(tank));
}

TEST_F(BattleScreen, SwappedControlsWorkUnderTheOtherThumb) {
    const Vec2 stick = Place("LeftJoystick/Ground"), fire = Place("FireButton");
    BattleGUI::Instance->object.Get<SwapControls>()->Swap();
    Step();
    const Vec2 mirroredStick{1920 - stick.x, stick.y}, mirroredFire{1920 - fire.x, fire.y};
    Down(mirroredStick, 1), Move(mirroredStick + Vec2{reach, 0}, 1), Down(mirroredFire, 2);
    EXPECT_NEAR(Axis("Turn Left/Right"), 1, 0.01f) << "right stays right";
    EXPECT_TRUE(Bravik::Input::GetButton("Fire Primary"));
    EXPECT_EQ(Axis("Turret Rotation"), 0);

    ScreenArea::Size(1920, 1440);  // a folding phone was opened: controls are larger by a third
    Dispatcher::Send(EventId::ResolutionChanged);
    EXPECT_NEAR(Place("FireButton").x, mirroredFire.x * 4 / 3, 1);
}

TEST_F(BattleScreen, TheMinimapFollowsAVehicleThroughItsLives) {
    MakeVehicle(2)->object.pose.position = {38, 0, 98};
    Dispatcher::Send(EventId::TankJoinedBattle, AboutPlayer{2});
    Step();
    const auto icon = Minimap::Instance->GetItem(2);
    // From the map's upper right corner, which is at 138, 138.
    EXPECT_NEAR(icon->image->object.pose.position.x, -100, 0.1f);
    EXPECT_NEAR(icon->image->object.pose.position.y, -40, 0.1f);
    EXPECT_EQ(icon->image->picture, "minimap_enemy");
    BattleController::Vehicle(2)->data->clanName = tank->data->clanName = "Wolves";
    Step();
    EXPECT_EQ(icon->image->picture, "minimap_friend") << "the game server has found the player in the clan";

    Dispatcher::Send(EventId::TankKilled, Kill{2, 3});
    EXPECT_FALSE(icon->object.Active());
    Dispatcher::Send(EventId::TankRespawned, AboutPlayer{2});
    EXPECT_TRUE(icon->object.Active());
    Dispatcher::Send(EventId::TankLeftTheGame, AboutPlayer{2});
    EXPECT_FALSE(Minimap::Instance->GetItem(2));
}

TEST_F(BattleScreen, AFriendsCallKeepsItsColourWhenTheFriendLeaves) {
    MakeVehicle(2)->data->clanName = tank->data->clanName = "Wolves";
    const auto friendsLines = [] {
        return std::ranges::count_if(BattleChatPanel::Instance->itemsParent->GetBelow<BattleChatPanelItem>(), [](const auto& line) {
            return line->wrapper->Active() && line->lblPlayerNick->colour == line->friendNickColor;
        });
    };
    Dispatcher::Send(EventId::BattleChatCommand, ChatCall{2, 1});
    EXPECT_EQ(friendsLines(), 1);
    Dispatcher::Send(EventId::TankLeftTheGame, AboutPlayer{2});
    Dispatcher::Send(EventId::BattleChatCommand, ChatCall{me, 1});
    EXPECT_EQ(friendsLines(), 1);
}

TEST_F(BattleScreen, ADeadPlayerHasNeitherNameNorMarkWhenAnotherJoins) {
    const auto dead = MakeVehicle(2);
    dead->IsAvailable(false);
    Dispatcher::Send(EventId::TankJoinedBattle, AboutPlayer{2});
    for (const bool lives : {false, true}) {
        dead->IsAvailable(lives);
        Step();
        EXPECT_NE(TankIndicators::GetIndicator(2)->Hidden(), lives);
        EXPECT_EQ(Minimap::Instance->GetItem(2)->image->Enabled(), lives);
    }
}

// Each attacker has one arrow, and a new hit makes it stay longer.
TEST_F(BattleScreen, ArrowsPointToTheAttackers) {
    const auto arrows = BattleGUI::Instance->object.GetBelow<AttackDirectionIndicatorMulti>();
    MakeVehicle(2)->object.pose.position = {30, 0, 0};
    MakeVehicle(3)->object.pose.position = {0, 0, -30};
    Hit(2, 99, 3);
    Hit(me, 99, 77);
    EXPECT_FALSE(arrows[0]->sprIndicator->object.Shown()) << "another player's hit, and an attacker who has left";

    Hit(me, 10, 2), Hit(me, 20, 3);
    EXPECT_LT(Angle(arrows[0]->wrapper->Rotation().Up(), Vec3::Right), 1);
    EXPECT_LT(Angle(arrows[1]->wrapper->Rotation().Up(), -Vec3::Up), 1);
    Step(1);
    Hit(me, 30, 2);
    Step(1.2);
    EXPECT_EQ(*arrows[0]->lblDamage->text, "30");
    EXPECT_EQ(arrows[0]->sprIndicator->colour.a, 1);
    EXPECT_FALSE(arrows[1]->sprIndicator->object.Shown());
}

TEST_F(BattleScreen, ANameplatePalesBehindANearerOneAndBehindRock) {
    const auto near = MakeVehicle(2), far = MakeVehicle(3);
    near->object.pose.position = {0, 0, 60};
    far->object.pose.position = {0, 0, 62};
    near->data->playerName = far->data->playerName = "Somebody";
    const auto nearPlate = TankIndicators::AddIndicator(near), farPlate = TankIndicators::AddIndicator(far);
    Step(0.5);
    EXPECT_EQ(nearPlate->paleness->alpha, 1);
    EXPECT_LT(farPlate->paleness->alpha, 0.5f);
    tank->aimingController->Aim(far);
    Step(0.5);
    EXPECT_EQ(farPlate->paleness->alpha, 1) << "the player aims at this one";
    EXPECT_LT(nearPlate->paleness->alpha, 0.5f);
    tank->aimingController->Aim({});

    near->object.pose.position.x = 30;
    Step(0.5);
    EXPECT_EQ(farPlate->paleness->alpha, 1);

    const auto rock = SceneObject::Create("Rock");
    rock->pose.position = {0, 0, 50};
    rock->Add<BoxCollider>()->size = {20, 60, 2};
    Step(0.5);
    EXPECT_EQ(nearPlate->paleness->alpha, 1) << "beside the rock";
    EXPECT_NEAR(farPlate->paleness->alpha, 0.35f, 0.01f) << "behind it";
    tank->aimingController->Aim(far);
    Step(0.5);
    EXPECT_EQ(farPlate->paleness->alpha, 1) << "but the gun reaches it";
}

TEST_F(BattleScreen, ANameplateThatGivesWayHidesNoOther) {
    std::vector<Ref<TankIndicator>> plates;
    for (int id = 2; id < 5; ++id) {
        const auto vehicle = MakeVehicle(id);
        vehicle->data->playerName = "Somebody";
        vehicle->object.pose.position = {5.f * float(id), 0, 58 + float(id)};
        plates.push_back(TankIndicators::AddIndicator(vehicle));
    }
    Step(0.5);
    ASSERT_TRUE(plates[1]->NameOnScreen().Overlaps(plates[2]->NameOnScreen()) &&
                !plates[0]->NameOnScreen().Overlaps(plates[2]->NameOnScreen()));
    EXPECT_EQ(plates[1]->paleness->alpha, 0);
    EXPECT_EQ(plates[2]->paleness->alpha, 1);
}

TEST_F(BattleScreen, ANameplateShowsThePlayersOwnHitsAndTheGoldRush) {
    const auto enemy = MakeVehicle(2);
    enemy->object.pose.position = {0, 0, 30};
    enemy->data->country = "no such place";
    enemy->data->armor = 125;  // of 500
    const auto plate = TankIndicators::AddIndicator(enemy), other = TankIndicators::AddIndicator(MakeVehicle(3));
    EXPECT_EQ(plate->sprFlag->picture, "xx");
    EXPECT_EQ(plate->progressBar->Percentage(), 0.25f) << "hit before this player came";
    enemy->data->playerName = "WWWWWWWWWWWWWW";
    plate->UpdateElements();
    EXPECT_GT(plate->background->Bounds().max.x, plate->playerName->Bounds().max.x);

    Hit(2, 40, 3);
    EXPECT_FALSE(plate->lblPopupDamage->object.Shown());
    Hit(2, 40, me);
    Step(0.6);
    Hit(2, 55, me);
    EXPECT_EQ(*plate->lblPopupDamage->text, "55");
    Step(0.5);
    EXPECT_FALSE(plate->lblPopupDamage->object.Shown()) << "the second hit doesn't begin it anew";

    TankIndicators::SetGoldRushLeader(2);
    TankIndicators::SetGoldRushAward(6);
    EXPECT_EQ(plate->Award(), 6);
    TankIndicators::SetGoldRushLeader(3);
    EXPECT_FALSE(plate->awardGroup->Active());
    EXPECT_EQ(other->Award(), 6);
    Dispatcher::Send(EventId::TankKilled, Kill{me, 3});
    const auto late = TankIndicators::AddIndicator(MakeVehicle(3));
    EXPECT_EQ(late->Award(), 6) << "a nameplate that comes after the news";
    EXPECT_TRUE(late->IsOffenderForMain());
}

TEST_F(BattleScreen, KillsInARowBeginAgainWithEachLife) {
    const auto counters = Templates::Build("counters", "Counters : BattleStatisticsManager").at(0);
    Quest quest;
    quest.type = Quest::Type::MaxKillsInARowPerBattle;
    quest.BattleStatsDictionaryKey = "MaxKillsInARowPerBattle";
    quest.LocalizationKey = "qstMaxKillsInARowPerBattle";
    quest.CompleteCount = 2;
    const auto& server = Http::BattleServer::Instance();
    server->quest = quest;
    Dispatcher::Send(EventId::MainTankAppeared);
    const struct {
        bool dies;
        std::string shown;
    } fights[] = {{false, "(1\u00A0/\u00A02)"}, {true, "(0\u00A0/\u00A02)"}, {false, "(1\u00A0/\u00A02)"}, {false, "(2\u00A0/\u00A02)"}};
    for (const auto& [dies, shown] : fights) {
        EXPECT_FALSE(server->quest->isComplete);
        dies ? BattleStatisticsManager::EndKillsInARow() : server->Kill(2, 0);
        Step();
        const std::string text = BattleGUI::BattleQuestUi()->questProgress->text;
        EXPECT_TRUE(text.ends_with(shown)) << text;
    }
    EXPECT_TRUE(server->quest->isComplete);
}
