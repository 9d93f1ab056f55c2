#include <gtest/gtest.h>

#include "engine/content/Resources.h"
#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"
#include "engine/sound/AudioSource.h"
#include "game/foundation/time/RoutineHelper.h"
#include "game/link/profile/DeviceSettings.h"
#include "game/vehicles/sound/EngineSound.h"

namespace {
struct VehicleSound : testing::Test {
    Ref<SceneObject> vehicle = SceneObject::Create("Vehicle");
    Shared<AudioClip> clip;

    VehicleSound() {
        Resources::Open(PACKED_CONTENT "/resources");
        clip = AudioClip::Load("engine_light");
        SceneObject::Create("Routines")->Add<RoutineHelper>();
        DeviceSettings::SoundVolume(0.5f);  // so a source plays half as loud as it is told
    }
    ~VehicleSound() override { Frame::DestroyEverything(); }

    static void Run(int tenths) {
        for (int i = 0; i < tenths; ++i) StepFrame(0.1);
    }
};
}

TEST_F(VehicleSound, FadesGiveWayToEachOtherAndOutliveTheirSource) {
    const auto source = vehicle->Add<AudioSource>();
    source->clip = clip;
    source->loop = true;
    auto sound = Shared<SoundControllerBase::AudioWrapper>::Make(source, 1.2f);
    Run(1);

    sound->Play(2);  // fades in by a volume of 2 a second
    sound->Stop(1);  // does nothing while it is still fading in
    Run(8);
    EXPECT_TRUE(sound->IsPlaying());
    EXPECT_NEAR(sound->Volume(), 1.1f, 0.11f);  // fading in ends once it is at 1, or at its own volume if that is less; a frame adds 0.2
    EXPECT_FLOAT_EQ(source->volume, sound->Volume() / 2);

    sound->Stop(1);
    Run(3);
    sound->Resume(2.5f);  // replaces the fade-out
    Run(20);
    EXPECT_TRUE(sound->IsPlaying());
    EXPECT_GE(sound->Volume(), 1);

    sound->Stop(1);
    Run(15);
    EXPECT_FALSE(sound->IsPlaying());
    EXPECT_EQ(sound->Volume(), 1.2f);  // its own volume again, for the next time

    sound->Play(1);
    vehicle->Destroy();
    Run(2);
    EXPECT_FALSE(sound->IsStarting());
}

TEST_F(VehicleSound, AnEngineMixesItsRecordingsByItsSpeed) {
    const auto engine = vehicle->Add<EngineSound>();
    engine->clips.assign(6, clip);  // one more than the tables know
    Run(1);
    const auto sources = vehicle->GetBelow<AudioSource>();
    ASSERT_EQ(sources.size(), 5u);

    // By EngineSound's tables, 610 is half way up to the first recording's own speed. At 1000 the first fades out, and the second holds.
    const std::pair<float, std::array<float, 5>> cases[] = {
        {610, {0.5f, 0, 0, 0, 0}}, {1000, {0.27f, 1, 0, 0, 0}}, {2670, {0, 0, 0, 0, 1}}, {9000, {0, 0, 0, 0, 1}}};
    for (const auto& [rpm, volumes] : cases) {
        engine->RPM = rpm;
        Run(1);
        for (size_t i = 0; i < volumes.size(); ++i) EXPECT_NEAR(sources[i]->volume * 2, volumes[i], 0.01f) << rpm << " " << i;
    }

    // A pitch stands for a speed between the first recording's own and the last one's.
    engine->Pitch(0);
    EXPECT_EQ(engine->RPM, 720);
    engine->Pitch(2);
    EXPECT_EQ(engine->RPM, 2670);
}
