#include "engine/device/Files.h"
#include "engine/device/Log.h"
#include "engine/input/InputMap.h"
#include "engine/input/InputScript.h"
#include "engine/input/WindowInput.h"

#include <SDL.h>
#include <gtest/gtest.h>

namespace {
using Kind = RawEvent::Kind;

struct InputTest : testing::Test {
    Log::Record log;
    Ref<InputPlayer> player;

    InputTest() {
        const char* file = "content/resources/Input/Controls.xml";
        InputMap::Load(Files::Read(file).value(), file);
        player = InputMap::GetPlayer(0);
        player->SetMapsEnabled(true, "Tank");
    }

    static void Frame() {
        RawInput::NextFrame();
        InputMap::Update();
    }
    static void Press(Key key) { RawInput::Take({Kind::KeyDown, int(key)}); }
    static void Release(Key key) { RawInput::Take({Kind::KeyUp, int(key)}); }
};
}

TEST_F(InputTest, TheDefaultControlsHaveNoMistakes) {
    EXPECT_TRUE(log.Lines().empty());
}

TEST_F(InputTest, AQuickPressIsSeenByEverybodyForOneFrame) {
    Press(Key::Space);
    Release(Key::Space);
    Press(Key::Space);
    // All three came between two frames. Each change gets a frame of its own, otherwise the first press would be lost.
    const bool held[] = {true, false, true}, pressed[] = {true, false, true};
    for (int frame = 0; frame < 3; ++frame) {
        Frame();
        EXPECT_EQ(player->GetButton("Fire Primary"), held[frame]) << frame;
        EXPECT_EQ(player->GetButtonDown("Fire Primary"), pressed[frame]) << frame;
    }
    Frame();
    EXPECT_FALSE(player->GetButtonDown("Fire Primary"));
    EXPECT_TRUE(player->GetButton("Fire Primary"));
}

TEST_F(InputTest, KeysAndScreenControlsDriveTheSameAxis) {
    struct Screen : Tracked {
        Ref<CustomController> controller = InputMap::GetPlayer(0)->GetCustomController("touchController");
        float x = 0;
        void Write() {
            constexpr int usualShell = 0, zoom = 15;  // from Controls.xml: a button by its place in the list, and another by its id
            controller->SetAxisValue("Left Joystick X", x);
            controller->SetButtonValue(usualShell, x > 0);
            controller->SetButtonValueById(zoom, x > 0);
            controller->SetButtonValue("No such button", true);
        }
    } screen;
    InputMap::InputSourceUpdateEvent += {&screen, &Screen::Write};

    Press(Key::A);
    Frame();
    EXPECT_EQ(player->GetAxis("Turn Left/Right"), -1);
    EXPECT_EQ(InputMap::LastActiveController(), ControllerType::Keyboard);

    screen.x = 0.5f;  // counts in this same frame, and is added to the key's -1
    Frame();
    EXPECT_EQ(player->GetAxis("Turn Left/Right"), -0.5f);
    EXPECT_TRUE(player->GetButtonDown("Fire Primary"));
    EXPECT_TRUE(player->GetButtonDown("Zoom"));

    Press(Key::D);
    Release(Key::A);
    Frame();
    EXPECT_EQ(player->GetAxis("Turn Left/Right"), 1);
    Release(Key::D);
    Frame();
    EXPECT_EQ(InputMap::LastActiveController(), ControllerType::Custom);
    EXPECT_EQ(log.Lines().size(), 1u);  // the missing button is logged only once
}

// Real sticks don't return exactly to the middle, they tremble, and few reach the end of their range.
TEST_F(InputTest, AWornGamepadDrivesAndRestsAlsoBesideASecondOne) {
    SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER);
    std::array<SDL_Joystick*, 2> pads{};
    for (auto& pad : pads) pad = SDL_JoystickOpen(SDL_JoystickAttachVirtual(SDL_JOYSTICK_TYPE_GAMECONTROLLER, 6, 15, 0));
    const auto driven = [&](size_t pad, float up) {
        SDL_JoystickSetVirtualAxis(pads[pad], SDL_CONTROLLER_AXIS_LEFTY, Sint16(-up * 32767));
        for (SDL_Event event; SDL_PollEvent(&event);) TakeWindowInput(event, 1, 1);
        Frame();
        return player->GetAxis("Move Forward/Backward");
    };
    EXPECT_EQ(driven(0, 0), 0);
    EXPECT_EQ(driven(0, 0.9f), 1);
    EXPECT_EQ(driven(1, 0.1f), 1) << "the second one lies on the sofa";
    EXPECT_EQ(driven(0, 0.2f), 0);
    SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
}

TEST_F(InputTest, OnlyEnabledCategoriesCountAlsoAfterMapsAreReplaced) {
    player->SetMapsEnabled(false, "Tank");
    Press(Key::W);
    Press(Key::Escape);
    Frame();
    EXPECT_EQ(player->GetAxis("Move Forward/Backward"), 0);
    EXPECT_TRUE(player->GetButtonDown("Back"));

    player->SetMapsEnabled(true, "Tank");
    player->LoadDefaultMaps(ControllerType::Keyboard);
    Frame();
    EXPECT_EQ(player->GetAxis("Move Forward/Backward"), 1);
}

TEST_F(InputTest, RemappedKeysSurviveTheirText) {
    // Space turns the turret from now on, and F fires.
    constexpr int tank = 1, turretRotation = 22;  // ids of a category and an action in Controls.xml
    Ref<ControllerMap> map = player->GetFirstMapInCategory(ControllerType::Keyboard, tank);
    for (const ActionElementMap each : map->elementMaps)
        if (each.key == Key::Space) ASSERT_TRUE(map->ReplaceElementMap(each.id, each.actionId, each.axisContribution, KeyNamed("F")));
    map->CreateElementMap(turretRotation, AxisContribution::Negative, Key::Space);
    EXPECT_FALSE(map->ReplaceElementMap(/*id=*/999, turretRotation, AxisContribution::Positive, Key::Space)) << "there is none to replace";

    const std::string text = map->ToXml();
    player->ClearMaps(ControllerType::Keyboard, /*userAssignableOnly=*/true);
    EXPECT_FALSE(map);
    ASSERT_TRUE(player->AddMapFromXml(text));
    for (const char* damaged : {"", "<ControllerMap", "<ControllerMap/>", "<ControllerMap controller='Spoon' categoryId='1'/>"})
        EXPECT_FALSE(player->AddMapFromXml(damaged));

    Press(KeyNamed("F"));
    Press(Key::Space);
    Press(Key::Escape);  // in the category that players can't change
    Frame();
    EXPECT_TRUE(player->GetButtonDown("Fire Primary"));
    EXPECT_EQ(player->GetAxis("Turret Rotation"), -1);
    EXPECT_TRUE(player->GetButtonDown("Back"));
}

TEST_F(InputTest, MistakesInTheConfigurationAreReportedWithTheirLine) {
    InputMap::Load(
        "<controls>\n<category id='1' name='Tank'/>\n<map controller='Keyboard' category='Tank'>\n"
        "<key name='Space' action='Fly'/>\n</map>\n<map controller='Keyboard' category='Boat'/>\n</controls>",
        "c.xml");
    EXPECT_TRUE(log.Has(Log::Level::Error, "c.xml:4: there is no action 'Fly'"));
    EXPECT_TRUE(log.Has(Log::Level::Error, "c.xml:6: there is no category 'Boat'"));
    InputMap::Load("<controls><action", "d.xml");
    EXPECT_TRUE(log.Has(Log::Level::Error, "d.xml:1"));
    EXPECT_FALSE(InputMap::GetPlayer(0)->GetButton("Fire Primary"));
}

TEST_F(InputTest, TouchesGoThroughTheirPhases) {
    RawInput::Take({Kind::FingerDown, 4, {10, 10}});
    RawInput::Take({Kind::FingerMove, 4, {20, 10}});
    RawInput::Take({Kind::FingerMove, 4, {30, 10}});
    RawInput::Take({Kind::FingerUp, 4, {30, 10}});
    Frame();
    ASSERT_EQ(RawInput::Touches().size(), 1u);
    EXPECT_EQ(RawInput::Touches()[0].phase, Touch::Phase::Began);
    EXPECT_EQ(RawInput::Touches()[0].position, Vec2(10, 10));
    Frame();
    EXPECT_EQ(RawInput::Touches()[0].phase, Touch::Phase::Ended);
    EXPECT_EQ(RawInput::Touches()[0].movement, Vec2(20, 0));
    Frame();
    EXPECT_TRUE(RawInput::Touches().empty());

    RawInput::Take({Kind::MouseDown, 0, {5, 5}});
    Frame();
    ASSERT_EQ(RawInput::Pointers().size(), 1u);
    EXPECT_EQ(RawInput::Pointers()[0].finger, -1) << "the mouse";

    RawInput::Take({Kind::FingerDown, 4, {10, 10}});
    Frame();
    RawInput::ReleaseEverything();
    Frame();
    EXPECT_EQ(RawInput::Touches()[0].phase, Touch::Phase::Cancelled);
    Frame();
    EXPECT_TRUE(RawInput::Pointers().empty());
}

TEST_F(InputTest, AClickIsSeenWhereItHappenedThoughTheMouseMovesOnAtOnce) {
    const Vec2 button{100, 50}, elsewhere{600, 400};
    RawInput::Take({Kind::MouseDown, 0, button});
    RawInput::Take({Kind::MouseUp, 0, button});
    RawInput::Take({Kind::MouseMove, 0, elsewhere});
    Frame();
    EXPECT_TRUE(RawInput::Mouse().buttons[0].pressed);
    EXPECT_EQ(RawInput::Mouse().position, button);
    Frame();
    EXPECT_TRUE(RawInput::Mouse().buttons[0].released);
    EXPECT_EQ(RawInput::Mouse().position, button);
    Frame();
    EXPECT_EQ(RawInput::Mouse().position, elsewhere);
}

TEST_F(InputTest, AScriptIsPlayedAtItsTimesAndWaitsForWidgets) {
    double shownFrom = 2;
    double time = 0;
    InputScript::toPixels = [](Vec2 units) { return units * 0.5f; };
    InputScript::findWidget = [&](const std::string& name) {
        return name == "btnGo" && time >= shownFrom ? std::optional(Vec2{7, 7}) : std::nullopt;
    };
    InputScript script(
        "# a comment\n1 tap btnGo\n+1 hold W 0.5\n\n+0 drag 100 200 to 300 200 in 0.5 hold 1\n+3 fly\n+1 press Spade\n+2 type Hi there\n",
        "s.txt");
    EXPECT_TRUE(log.Has(Log::Level::Error, "s.txt:6: expected press"));
    EXPECT_TRUE(log.Has(Log::Level::Error, "s.txt:7: there is no key 'Spade'"));

    std::vector<std::string> seen;
    const auto note = [&](const std::string& what) {
        if (seen.empty() || seen.back() != what) seen.push_back(what);
    };
    for (; !script.Done() && time < 20; time += 0.25) {
        script.Play(time);
        Frame();
        std::string now = std::to_string(time).substr(0, 4);
        for (const Touch& touch : RawInput::Touches())
            if (touch.phase == Touch::Phase::Began || touch.phase == Touch::Phase::Ended)
                note(now + (touch.phase == Touch::Phase::Began ? " down " : " up ") + std::to_string(int(touch.position.x)));
        if (RawInput::Pressed(Key::W)) note(now + " W");
        if (RawInput::KeyState(Key::W).released) note(now + " no W");
        if (!RawInput::TypedText().empty()) note(now + " " + RawInput::TypedText());
    }
    // The button appeared a second late, which delays all later lines. Wrong lines are skipped, and so are the waits before them.
    EXPECT_EQ(seen, (std::vector<std::string>{"2.00 down 7", "2.25 up 7", "3.00 down 50", "3.00 W", "3.50 no W", "4.50 up 150",
                                              "5.00 Hi there"}));
}

TEST_F(InputTest, AScriptStopsAtWhatItExpectsInVain) {
    std::string colour = "red";
    const auto isColour = [&](const std::vector<std::string>& words) { return colour == words[0] ? "" : "it is " + colour; };
    const InputScript::Verb expectColour{.arguments = 1, .objection = isColour};
    InputScript script("0 expect colour green\n+1 expect colour blue within 2\n+0 press W", "s.txt", {{"expect colour", expectColour}});
    script.Play(0);
    colour = "green";  // the first line waits for this, up to half a minute, so it ends at 10
    for (double time : {10, 11, 12}) script.Play(time);
    EXPECT_FALSE(script.Failed()) << "its 2 seconds begin at 11, one after the end of the first wait";

    script.Play(13);
    Frame();
    EXPECT_TRUE(script.Failed());
    EXPECT_TRUE(log.Has(Log::Level::Error, "s.txt:2: it is green"));
    EXPECT_FALSE(RawInput::Pressed(Key::W));
}
