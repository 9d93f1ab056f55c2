#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Preferences.h"
#include "engine/device/UnexpectedErrors.h"
#include "engine/drawing/chip/Image.h"
#include "engine/drawing/scene/Camera.h"
#include "engine/drawing/scene/SceneRenderer.h"
#include "engine/host/FramePace.h"
#include "engine/host/Host.h"
#include "engine/host/Screen.h"
#include "engine/input/InputMap.h"
#include "engine/objects/Now.h"
#include "engine/objects/SceneObject.h"
#include "engine/widgets/BoxCollider2D.h"
#include "engine/widgets/ClickableItem.h"
#include "engine/widgets/InterfaceCamera.h"
#include "engine/widgets/TextInput.h"
#include "harness/TemporaryFolder.h"

#include <SDL_keyboard.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <csignal>

namespace {
struct HostTest : testing::Test {
    const TemporaryFolder own;
    const std::filesystem::path& folder = own.path;
    Log::Record log;
    HostTest() { Log::MayTell({"The resources have no Input/Controls.xml"}); }

    int Run(std::vector<std::string> arguments, std::function<void()> start) const {
        arguments.insert(arguments.begin(), {"game", "--no-window", "--size", "320x180", "--data", folder});
        std::vector<char*> pointers;
        for (std::string& argument : arguments) pointers.push_back(argument.data());
        return Host::Run(int(pointers.size()), pointers.data(), {.title = "Test", .start = std::move(start)});
    }
};

std::string events;  // what happened, in order

struct Player : Component {
    void BeforeFirstFrame() override { events += "first "; }
    void EachPhysicsStep() override { events += "step "; }
    void EachFrame() override { events += RawInput::Pressed(Key::Space) ? "space " : "frame "; }
    void EachFrameLate() override { events += "late "; }
    void WhenQuitting() override { events += "quit "; }
    void WhenDestroyed() override { events += "destroyed"; }
};
}

TEST_F(HostTest, AFrameHasItsOrderAndTheClocksAreExactWhenFast) {
    ASSERT_EQ(Files::Write(folder / "input.txt", "0 press Space"), "");
    const auto start = std::chrono::steady_clock::now();
    const int status = Run({"--fast", "--offline", "--seconds", "600", "--input", folder / "input.txt"}, [&] {
        SceneObject::Create("Player")->Add<Player>();
        Host::NetworkStage += {+[] { events += Now::frame == 1 ? "network " : ""; }};
    });
    const std::chrono::duration<double> took = std::chrono::steady_clock::now() - start;
    EXPECT_EQ(status, 0);
    // A frame of 1/60 s is shorter than a physics step, so the first step is due in the second frame.
    EXPECT_TRUE(events.starts_with("network first space late step frame late ")) << events.substr(0, 200);
    EXPECT_TRUE(events.ends_with("late quit destroyed")) << events.substr(events.size() - 100);
    EXPECT_NEAR(Now::realTime, 600, 0.02);
    EXPECT_LT(took.count(), Now::realTime);
}

TEST_F(HostTest, OnlyWhatSomebodySeesIsDrawn) {
    struct Thing : SceneRenderer {
        Box Bounds() override { return {}; }
        void AddTo(DrawList&, ParticleBatch&) override { events += "drawn "; }
    };
    const std::string file = folder / "picture.png";
    const auto start = [] {
        Screen::Resolution(640, 480, /*fullScreen=*/false);  // without a window, the picture stays at 320 by 180
        SceneObject::Create("Camera")->Add<Camera>();
        SceneObject::Create("Thing")->Add<Thing>();
    };
    EXPECT_EQ(Run({"--fast", "--offline", "--seconds", "1", "--screenshot", "0.5:" + file}, start), 0);
    EXPECT_EQ(events, "drawn ");
    const std::string png = Files::Read(file).value_or("");
    const Image picture = Image::Decode(std::as_bytes(std::span(png)));
    EXPECT_EQ(picture.width, 320);
    EXPECT_EQ(picture.height, 180);
}

// A touch on the fire button reaches the vehicle in the same frame.
TEST_F(HostTest, AScriptPressesTheControlsOnTheScreen) {
    struct FireButton : Component {
        std::string seen;
        void WhenEnabled() override { InputMap::InputSourceUpdateEvent += {this, &FireButton::Write}; }
        void Write() {
            const Ref<CustomController> controls = InputMap::GetPlayer(0)->GetCustomController("touchController");
            controls->SetButtonValue("Usual", object.Get<ClickableItem>()->IsPressed());  // Controls.xml maps it to "Fire Primary"
        }
        void EachFrame() override {
            const bool pressed = object.Get<ClickableItem>()->IsPressed();
            EXPECT_EQ(InputMap::GetPlayer(0)->GetButton("Fire Primary"), pressed);
            if (pressed) events += "fire ";
        }
    };
    ASSERT_EQ(Files::Write(folder / "input.txt", "0.1 touch btnFire 0.05"), "");
    EXPECT_EQ(Run({"--fast", "--offline", "--seconds", "1", "--input", folder / "input.txt"},
                  [] {
                      const char* file = "content/resources/Input/Controls.xml";
                      InputMap::Load(Files::Read(file).value(), file);
                      InputMap::GetPlayer(0)->SetMapsEnabled(true, "Tank");
                      SceneObject::Create("Camera")->Add<InterfaceCamera>();
                      const Ref<SceneObject> button = SceneObject::Create("btnFire");
                      button->pose.position = {1700, 200, 0};
                      button->Add<BoxCollider2D>()->size = {100, 100, 1};
                      button->Add<ClickableItem>();
                      button->Add<FireButton>();
                  }),
              0);
    EXPECT_EQ(events, "fire fire fire ") << "0.05 s are three frames";
}

TEST_F(HostTest, ClosingAPhonesKeyboardEndsTheLine) {
    struct Writer : Component {
        void EachFrame() override {
            const auto line = object.Get<TextInput>();
            if (Now::frame == 1) return line->IsFocused(true);
            EXPECT_EQ(line->IsFocused(), Now::frame <= 10) << Now::frame;
            EXPECT_EQ(SDL_IsTextInputActive(), Now::frame <= 10) << Now::frame;
            if (Now::frame == 10) SDL_StopTextInput();  // SDL does this itself when the phone's Back key closes the keyboard
        }
    };
    EXPECT_EQ(Run({"--fast", "--offline", "--seconds", "0.5"},
                  [] {
                      const Ref<SceneObject> line = SceneObject::Create("Line");
                      line->Add<TextInput>();
                      line->Add<Writer>();
                  }),
              0);
}

TEST_F(HostTest, AnInterruptEndsItCleanly) {
    EXPECT_EQ(Run({"--offline"}, [] { Preferences::SetInt("kept", 1), std::raise(SIGINT); }), 0);
    Preferences::Open(folder / "preferences.json");
    EXPECT_TRUE(Preferences::Has("kept"));
}

TEST_F(HostTest, ListenersMayCancelTheEnd) {
    struct Guard : Component {
        int asked = 0;
        void EachFrame() override { Host::Quit(); }
        void WhenQuitting() override {
            if (++asked < 3) Host::CancelQuit();
        }
    };
    EXPECT_EQ(Run({"--fast", "--offline", "--seconds", "10"}, [] { SceneObject::Create("Guard")->Add<Guard>(); }), 0);
    EXPECT_EQ(Now::frame, 3);
}

TEST_F(HostTest, WrongOptionsAreRefused) {
    constexpr int wrongOptions = 2, failed = 1;
    const std::vector<std::string> wrong[] = {
        {"--fly"},           {"--size", "big"}, {"--size", "1280x720x3"}, {"--seconds"},
        {"--seconds", "-1"}, {"--fast"},        {"--screenshot", "5"},    {"--screenshot", "x:a.png"}};
    for (const auto& arguments : wrong)
        EXPECT_EQ(Run(arguments, [] { FAIL(); }), wrongOptions) << arguments[0];  // --fast goes only with --offline
    EXPECT_EQ(Run({"--settings", "missing.json"}, [] { FAIL(); }), failed);
    EXPECT_EQ(Run({"--offline"}, [] { throw std::runtime_error("no scene"); }), failed);
    for (const char* error : {"missing.json: can't read", "the settings can't be used", "no scene"})
        EXPECT_TRUE(log.Has(Log::Level::Error, error)) << error;
}

// A device that draws only 5 pictures a second still plays as many frames as one that draws 60. It also shows pictures if playing the
// frames takes too long, or after it was asleep.
TEST(FramePace, PlaysSeveralFramesForAPictureThatTookLong) {
    const struct {
        double drawing, playing;             // seconds to draw a picture, and to play a frame without one
        double leastPictures, longestFrame;  // pictures a second; seconds
    } devices[] = {
        {1 / 60.0, 0.0005, 59, 0.025}, {0.1, 0.002, 8, 0.025}, {0.2, 0.004, 3.5, 0.025}, {0.1, 0.03, 3, 0.5}, {3, 0.002, 0.3, 4}};
    for (const auto& device : devices) {
        SCOPED_TRACE(device.drawing);
        FramePace pace;
        double now = 0, played = 0, passed = 0, longest = 0;
        int pictures = 0;
        while (now < 60) {
            const FramePace::Frame frame = pace.Next(passed);
            played += frame.seconds;
            longest = std::max(longest, frame.seconds);
            pictures += frame.shown;
            if (frame.shown) EXPECT_NEAR(played, now, 1e-6);
            now += passed = frame.shown ? device.drawing : device.playing;
        }
        EXPECT_GT(pictures, device.leastPictures * 60);
        EXPECT_LE(longest, device.longestFrame);
    }
}
