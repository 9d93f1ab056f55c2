/*
 * Checks tools and test pieces of the world in small scenes that are written as template text.
 * Most tests call Build, let Run or Hold step battle frames within the test, and then read the
 * components' state. The two tests that need pictures go through Play, which runs the whole
 * program with a script of timed input and leaves its files in the test's folder for Picture to
 * decode. Scenes, clock, input and resources are global, so a test affects whatever runs after it
 * in the same process; the fixture therefore loads the controls before each test and destroys all
 * objects after it.
 */
#include <gtest/gtest.h>

#include "engine/animation/Animation.h"
#include "engine/content/Resources.h"
#include "engine/data/Templates.h"
#include "engine/device/Files.h"
#include "engine/device/Log.h"
#include "engine/drawing/chip/Image.h"
#include "engine/drawing/scene/MeshRenderer.h"
#include "engine/drawing/scene/ParticleSystem.h"
#include "engine/host/Screen.h"
#include "engine/objects/Scenes.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/InterfaceCamera.h"
#include "game/spare/FPSCalculator.h"
#include "game/spare/MechController.h"
#include "game/spare/setCrashBuild.h"
#include "game/world/crash/CrashableObjectBase.h"
#include "harness/TemporaryFolder.h"

#include "harness/BattleFrames.h"

namespace {
struct Development : testing::Test {
    Log::Record log;
    const TemporaryFolder own;
    // Refers into `own`, so `own` has to be declared before it and live as long.
    const std::filesystem::path& folder = own.path;

    Development() {
        Resources::Open(PACKED_CONTENT "/resources");
        // The controls come out of the resources, so those must be open first. The result of Read
        // is dereferenced unchecked: without that file no test here can run.
        InputMap::Load(*Resources::Read("Input/Controls", "xml"), "Controls.xml");
    }
    // The members go after this body, so `log` still exists while the objects are being destroyed.
    ~Development() override { Frame::DestroyEverything(); }

    static void Build(const std::string& text) {
        // It needs a name: a temporary would end with this statement, while this one spans the
        // making of all objects in the text.
        const Scenes::WakingTogether together;
        Templates::Build("test", text);
    }
    template <class T>
    static Ref<T> On(const std::string& object) {
        // Find's result is used unchecked, so the object must exist at this moment.
        return Scenes::Find(object)->Get<T>();
    }
    static void Run(double seconds) {
        // The end is fixed once, in real time, so a changed time scale does not alter the
        // duration. The last frame may pass the end by a part of its length.
        for (const double end = Now::realTime + seconds; Now::realTime < end;) BattleFrame();
    }
    static void Hold(const char* key, double seconds) {
        // The key goes down before the first frame and up after the last. Frames with the key
        // released come only with a later Run or Hold.
        RawInput::Take({RawEvent::Kind::KeyDown, int(KeyNamed(key))});
        Run(seconds);
        RawInput::Take({RawEvent::Kind::KeyUp, int(KeyNamed(key))});
    }
    // A wave's r, g and b are the direction in which it began, seen from the middle. Its a goes from 0 to 1; then its slot is free.
    static std::vector<Colour> RunningWaves(const std::string& object) {
        auto waves = On<MeshRenderer>(object)->OwnMaterial()->Vectors("_Array");
        std::erase_if(waves, [](Colour wave) { return wave.a >= 1; });
        return waves;
    }

    // Plays the scene for a second in the whole program, which draws.
    void Play(const std::string& scene, const std::string& input = "") const {
        // Write answers with an error text, which is empty on success. A failed ASSERT leaves Play
        // but not the test that called it, which goes on to look for its pictures.
        ASSERT_EQ(Files::Write(folder / "input.txt", input), "");
        // The data folder and the script's folder are the same one, which is also where Picture
        // looks.
        std::vector<std::string> arguments{"game",      "--no-window", "--size", "160x90", "--fast",  "--offline",
                                           "--seconds", "1",           "--data", folder,   "--input", folder / "input.txt"};
        // These point into the strings of `arguments`, which must not grow or change from here
        // until Host::Run returns.
        std::vector<char*> pointers;
        for (std::string& argument : arguments) pointers.push_back(argument.data());
        EXPECT_EQ(Host::Run(int(pointers.size()), pointers.data(), {.title = "Test", .start = [&] { Build(scene); }}), 0);
    }
    Image Picture(const std::string& file) const {
        // A file that cannot be read becomes empty text. The string has to stay alive during
        // decoding, because the span only looks into it.
        const std::string png = Files::Read(folder / file).value_or("");
        return Image::Decode(std::as_bytes(std::span(png)));
    }
    // A pixel takes four values in a row, so channel 2, blue, is found at 2, 6, 10 and so on. A
    // value of exactly 100 does not count.
    static int Bright(const Image& picture, size_t channel) {  // pixels
        int count = 0;
        for (size_t i = channel; i < picture.pixels.size(); i += 4) count += picture.pixels[i] > 100;
        return count;
    }
};
}

// F12 takes a screenshot, F11 switches on and off the timer that takes them, and P slows the time down.
TEST_F(Development, ScreenshotsAreEnlargedAndLeaveTheInterfaceOutForTheirFrameOnly) {
    // The timer runs from 0.2 s to 0.6 s. With 0.25 s between shots it fires at about 0.45 s, and
    // the next, at about 0.7 s, no longer comes. With the shots at the start and by F12 that makes
    // three.
    Play(R"(
Camera : Camera background=Colour backgroundColour=#0000FF
Interface : InterfaceCamera
Label at=960,540 : TextMesh text=MMM size=400 colour=#FF0000
Tool : ScreenShoot scale=2 hideGUI=yes screenOnStart=yes timerSeconds=0.25
Second : ScreenShoot name=Second screenOnStart=yes
)",
         "0.1 press F12\n0.2 press F11\n0.6 press F11\n0.7 press P\n0.8 picture " + (folder / "after.png").string());

    const Image first = Picture("Screenshot_1.png");
    // The window is 160 x 90 and the scale 2, hence 320 x 180. The label is pure red, so each
    // pixel it covered would be missing from the count of blue ones below.
    EXPECT_EQ(first.width, 320);
    EXPECT_EQ(Bright(first, 2), 320 * 180);
    // This picture is from 0.8 s, after the last screenshot, so the red label must be back.
    EXPECT_GT(Bright(Picture("after.png"), 0), 100);
    EXPECT_TRUE(log.Has(Log::Level::Info, "Screenshot_3.png taken!")) << "at the start, by the key, by the timer";
    EXPECT_FALSE(log.Has(Log::Level::Info, "Screenshot_4"));
    EXPECT_FALSE(log.Has(Log::Level::Info, "Second_1")) << "there is one such tool at a time";
    EXPECT_LT(Now::timeScale, 1);
}

// The scan is a front that leaves the camera at 100 m a second. Things less than 20 m from the front glow: after 0.43 s the wall, 50 m
// ahead.
TEST_F(Development, TheScanLightsWhatLiesAtItsDistanceAndWavesShowInRings) {
    // With no ambient light and no lamp, what is bright comes from the scan or the waves. At 0.1 s
    // the front is 10 m away and 40 m short of the wall; at 0.43 s it is 7 m short, which is
    // within the 20 m.
    Play(R"(
Camera : Camera background=Colour + ScanTest size=20 ScanColor=#FF0000
Night : Atmosphere ambient=0 mostFog=0 + Light intensity=0
Wall at=-20,-10,50 scale=10 : MeshRenderer mesh=crate
Shield at=2,-1,6 scale=2 : MeshRenderer mesh=crate sharedMaterials=[Waves] + Array_Mat_Test
)",
         "0.1 picture " + (folder / "before.png").string() + "\n0.43 picture " + (folder / "on.png").string());

    const Image before = Picture("before.png"), on = Picture("on.png");
    ASSERT_FALSE(before.Empty() || on.Empty());
    // The wall stands to the left of and below the camera's axis, and the middle of the picture is
    // at 80,45.
    EXPECT_LT(before.At(37, 55)[0], 10) << "the wall";
    EXPECT_GT(on.At(37, 55)[0], 150);
    EXPECT_EQ(on.At(5, 5)[0], 0) << "the background";
    EXPECT_GT(Bright(before, 1), 10) << "only waves have any green";
    // This shows that the rings changed between the two moments, not in which way.
    EXPECT_NE(Bright(before, 1), Bright(on, 1));
}

TEST_F(Development, TheFrameRateIsAveragedOverWhatIsKnownAndTheLowestCountsLate) {
    Build(R"(
Interface : InterfaceCamera
Rate : TextMesh + FPSCalculator averageTextMesh=Average minTextMesh=Lowest minCountingCooldown=3.5 averageCountnterval=4
    Average : TextMesh
    Lowest : TextMesh
)");
    const auto rate = On<FPSCalculator>("Rate");
    const auto texts = [&] {
        std::string all;
        // A label that GetBelow does not return adds nothing, whereas an empty one would still add
        // its comma. So the first expected text also says that Lowest is not shown yet.
        for (const auto& label : rate->object.GetBelow<TextMesh>()) all += std::string(label->text) + ", ";
        return all;
    };
    const auto second = [](int frames) {
        // The counts used are powers of two, so the steps are exact in binary and add up to one
        // second without a rounding error that could shift a reading.
        for (int i = 0; i < frames; ++i) StepFrame(1.0 / frames);
    };
    rate->InitFpsCalculations();
    StepFrame(0);  // the first reading comes at once and finds no time to measure; its frame is the 17th of the first second
    for (int frames : {16, 64, 32}) second(frames);
    // (17 + 64 + 32) / 3 = 37.67. Three seconds are less than the 3.5 after which the lowest rate
    // counts.
    EXPECT_EQ(texts(), "FPS: 32, AVR: 37.67, ");
    for (int frames : {32, 16}) second(frames);
    // The average covers the last four seconds: (64 + 32 + 32 + 16) / 4 = 36. The 17 of the first
    // second has dropped out.
    EXPECT_EQ(texts(), "FPS: 16, AVR: 36, MIN: 16, ");
    EXPECT_EQ(rate->mainTextMesh->colour, (Colour{1, 0, 0}));

    rate->TurnCameraOff();  // for ten seconds
    // Nine seconds end just before the camera's return and eleven just after it.
    Run(9);
    EXPECT_FALSE(InterfaceCamera::Main());
    Run(2);
    EXPECT_TRUE(InterfaceCamera::Main());
}

// Seven particles hit a shield, and six balls a wall. Both have slots for five waves.
TEST_F(Development, HitsBecomeWavesWhileASlotIsFree) {
    std::string scene = R"(
Shield : MeshRenderer sharedMaterials=[Waves] + SphereCollider radius=1 + Array_Particle_Collision hit=Spark + Collis_Event
Spark : ParticleSystem playWhenShown=no
Rain at=-3,0,0 turn=0,90,0 : ParticleSystem collides=yes shape=Point burst=7 emissionRate=0 speed=10,10
Wall at=50,0,0 : MeshRenderer sharedMaterials=[Waves] + BoxCollider size=20,2,1 + test_col
)";
    // The balls stand at x = 43 to 53, in front of a wall that reaches from 40 to 60. They are 2 m
    // apart with a radius of 0.5, so they do not touch each other.
    for (int i = 0; i < 6; ++i)
        scene +=
            "Ball at=" + std::to_string(43 + 2 * i) + ",0,2 : RigidBody weightless=yes mass=2 + SphereCollider radius=0.5 + test_force\n";
    Build(scene);
    // The particles start 2 m from the shield's surface and fly at 10 m a second, so they arrive
    // after about 0.2 s.
    Run(0.4);

    ASSERT_EQ(RunningWaves("Shield").size(), 5u);
    // The rain comes from the negative x side, so the wave begins there, and the spark faces back
    // the same way.
    EXPECT_NEAR(RunningWaves("Shield")[0].r, -1, 0.01);
    EXPECT_NEAR(On<ParticleSystem>("Spark")->object.Rotation().Forward().x, -1, 0.01);
    EXPECT_TRUE(On<ParticleSystem>("Spark")->IsPlaying());
    // The count is exact, so a line logged by anything else in this scene would fail here. Hits
    // without a free slot are logged as well: seven lines, five waves.
    EXPECT_EQ(log.Lines().size(), 7u) << "a line for each particle, which ends there";
    EXPECT_EQ(RunningWaves("Wall").size(), 5u);
    EXPECT_FALSE(Scenes::Find("Ball"));
    Run(1);
    EXPECT_TRUE(RunningWaves("Shield").empty() && RunningWaves("Wall").empty());
}

// The gun fires after half a second, the barrels every half a second. The shell flies for a second, over 70 m. The shuttle raises dust
// below 10 m, in a wider circle the lower it is. The respawn's effect plays when its body is shown again.
TEST_F(Development, EffectsPlayByThemselves) {
    // Such a system plays for 0.1 s after something starts it, so finding it playing means that it
    // was started just before.
    const std::string once = " : ParticleSystem playWhenShown=no loop=no duration=0.1 emissionRate=0";
    Build("Gun" + once + " + test_ShellShotAutoPlay shellEffect=Shell hitEffect=Hit timer=0.5 timerHit=1\n" +  //
          "Shell : ParticleSystem playWhenShown=no emissionRate=0\nHit" + once + "\n" + "Barrels" + once +
          " + test_WeaponAutoPlay timer=0.5 + test_SpinningMachineGuns speed=0,90,0\n" + "Respawn" + once +
          " + DV_Respawn_Test BodyRenderer=Shuttle\n" +
          "Shuttle : MeshRenderer + test_ShuttleLanding _ps=Dust maxPosition=0,10,0\nDust : ParticleSystem radius=8 emissionRate=0");
    const auto playing = [] {
        std::string names;
        // The names come in the order of FindAll, which the expected strings below repeat.
        for (const auto& system : Scenes::FindAll<ParticleSystem>()) names += system->IsPlaying() ? system->object.name + " " : "";
        return names;
    };
    const auto shuttle = On<MeshRenderer>("Shuttle");
    // Checks fall at about 0.3, 0.55 and 1.53 s. The gun and the barrels start at 0.5 s and are
    // still playing at the second check; at the third, the shell has hit at 1.5 s and the barrels
    // have fired again.
    Run(0.3);
    EXPECT_EQ(playing(), "Dust ");
    shuttle->object.Position({3, 5, 0});
    shuttle->Enabled(false);
    Run(0.25);
    EXPECT_EQ(playing(), "Gun Shell Barrels Dust ");
    // At 5 m, half of the 10 m, the dust has half of its radius of 8. It lies on the ground below
    // the shuttle.
    EXPECT_EQ(On<ParticleSystem>("Dust")->radius, 4);
    EXPECT_EQ(Scenes::Find("Dust")->Position(), (Vec3{3, 0, 0}));

    shuttle->object.Position({3, 11, 0});
    Run(0.92);
    // The body is shown about 0.06 s before the check, within the 0.1 s that the respawn effect
    // lasts.
    shuttle->Enabled(true);
    Run(0.06);
    EXPECT_EQ(playing(), "Hit Barrels Respawn ");
    EXPECT_NEAR(Scenes::Find("Hit")->Position().z, 70, 2);
    // About 138 degrees by now, so the angle has not yet wrapped round at 360.
    EXPECT_NEAR(Scenes::Find("Barrels")->Rotation().EulerAngles().y, 90 * Now::time, 1);
}

TEST_F(Development, PrototypesObeyTheKeys) {
    // Box and Mech both listen to the same keys, so one Hold moves both. The box is turned by 90
    // degrees, which makes its forward direction x.
    Build(R"(
Box turn=0,90,0 : RigidBody weightless=yes mass=50 + BoxCollider + PlayerDebugController torqueForceAmount=5
Mech : Animator floats={Walk=Legs} + MechController body=Body
    Legs : Animation
    Body
)");
    const auto box = On<RigidBody>("Box");
    Hold("Keypad +", 0.1);
    Hold("W", 1);
    EXPECT_NEAR(box->Velocity().x, 1, 0.1);
    EXPECT_NEAR(On<Animation>("Legs")->speed, 1.05, 0.001) << "a step faster, by the keypad";
    Hold("E", 0.5);
    EXPECT_NEAR(Scenes::Find("Body")->Rotation().EulerAngles().y, 50, 10) << "half a second at 100 degrees a second";
    const float spin = box->Spin().y;
    EXPECT_GT(spin, 0.1);
    Hold("Space", 0.5);
    // The box is weightless and keeps its upward speed, so a second jump during the half second
    // would show as more than 10.
    EXPECT_NEAR(box->Velocity().y, 10, 0.5) << "one jump";
    EXPECT_LT(box->Spin().y, spin) << "without a key for turning it brakes";
}

TEST_F(Development, PlainSceneryIsMadeBreakable) {
    Build(R"(
Yard : setCrashBuild SetCrash=yes crashMaterialSet=scorched
    Near : MeshRenderer mesh=crate
    Far at=20,0,0 : MeshRenderer mesh=crate
Vehicle at=0,0.5,0 layer=Player : RigidBody kinematic=yes + BoxCollider
)");
    // One frame with the flag set is needed to prepare the crates; clearing it earlier would leave
    // them plain.
    BattleFrame();
    On<setCrashBuild>("Yard")->SetCrash = false;  // otherwise it would add the same in each frame
    Run(0.1);
    EXPECT_EQ(On<MeshRenderer>("Near")->sharedMaterials.at(0)->name, "scorched");
    // Far has been made breakable too, or this lookup would find nothing, but the vehicle stands
    // 20 m away from it.
    EXPECT_FALSE(On<CrashableObjectBase>("Far")->IsCrashed());
}
