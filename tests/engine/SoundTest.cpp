#include "engine/device/Log.h"
#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"
#include "engine/sound/AudioListener.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/LowPassFilter.h"
#include "engine/sound/RecordedDevice.h"
#include "engine/sound/Sound.h"

#include <gtest/gtest.h>
#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <cmath>
#include <thread>

namespace {
constexpr int rate = 44100;
constexpr double longClip = 21;  // seconds; a clip of 20 or more is unpacked piece by piece while it plays

// A hissing tone with high and low parts, as an OGG file.
std::string MakeOgg(double seconds) {
    vorbis_info info;
    vorbis_info_init(&info);
    vorbis_encode_init_vbr(&info, 1, rate, 0.4f);
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state dsp;
    vorbis_analysis_init(&dsp, &info);
    vorbis_block block;
    vorbis_block_init(&dsp, &block);
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);

    std::string file;
    ogg_page page;
    const auto addPages = [&](auto take) {
        while (take(&stream, &page)) {
            file.append(reinterpret_cast<char*>(page.header), size_t(page.header_len));
            file.append(reinterpret_cast<char*>(page.body), size_t(page.body_len));
        }
    };
    ogg_packet packets[3];
    vorbis_analysis_headerout(&dsp, &comment, &packets[0], &packets[1], &packets[2]);
    for (ogg_packet& packet : packets) ogg_stream_packetin(&stream, &packet);
    addPages(ogg_stream_flush);

    const int count = int(seconds * rate);
    for (int done = 0; done <= count; done += 1024) {
        const int length = std::min(1024, count - done);
        float* samples = vorbis_analysis_buffer(&dsp, 1024)[0];
        for (int i = 0; i < length; ++i) samples[i] = 0.3f * std::sin(float(done + i) * 0.05f) + 0.3f * std::sin(float(done + i) * 1.6f);
        vorbis_analysis_wrote(&dsp, length);
        if (length < 1024) vorbis_analysis_wrote(&dsp, 0);  // the end
        while (vorbis_analysis_blockout(&dsp, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            for (ogg_packet packet; vorbis_bitrate_flushpacket(&dsp, &packet);) ogg_stream_packetin(&stream, &packet);
            addPages(ogg_stream_pageout);
        }
    }
    addPages(ogg_stream_flush);
    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&dsp);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    return file;
}

struct SoundTest : testing::Test {
    Log::Record log;
    Ref<AudioListener> ears = SceneObject::Create("Camera")->Add<AudioListener>();

    ~SoundTest() override {
        Frame::DestroyEverything();
        Sound::Close();
    }

    static Ref<AudioSource> Source(Shared<AudioClip> clip, Vec3 at = {}) {
        Ref<SceneObject> object = SceneObject::Create("Source");
        object->pose.position = at;
        Ref<AudioSource> source = object->Add<AudioSource>();
        source->clip = std::move(clip);
        return source;
    }
};

// Renders into memory what would be heard.
struct HeardTest : SoundTest {
    MemoryDevice* device = nullptr;

    HeardTest() {
        auto opened = std::make_unique<MemoryDevice>(Sound::devicesVoices);
        device = opened.get();
        Sound::Open(std::move(opened));
    }

    struct Loudness {
        double left = 0, right = 0;
        double Both() const { return left + right; }
    };

    // Returns the average loudness. The device fades changes in, so tests let 0.1 s pass before they measure.
    Loudness Listen(double seconds, int framesASecond = 50) {
        Loudness loudness;
        const int frames = int(std::lround(seconds * framesASecond));
        for (int frame = 0; frame < frames; ++frame) {
            Sound::Update(1. / framesASecond);
            for (size_t i = 0; i < device->samples.size(); i += 2) {
                loudness.left += device->samples[i] * device->samples[i];
                loudness.right += device->samples[i + 1] * device->samples[i + 1];
            }
        }
        const double count = frames * MemoryDevice::rate / framesASecond;
        return {std::sqrt(loudness.left / count), std::sqrt(loudness.right / count)};
    }

    static Shared<AudioClip> ReadyClip(double seconds = 1) {
        const auto clip = AudioClip::FromOgg(MakeOgg(seconds), "tone");
        while (!clip->Unpacked()) std::this_thread::yield();  // long clips too, although the device unpacks the pieces of those itself
        return clip;
    }
};
}

TEST_F(SoundTest, WithoutADeviceSoundsEndWithTheClock) {
    const Ref<AudioSource> source = Source(AudioClip::FromOgg(MakeOgg(1), "tone"));
    EXPECT_NEAR(source->clip->Length(), 1, 0.01);
    EXPECT_FALSE(source->IsPlaying());
    source->Play();
    EXPECT_TRUE(source->IsPlaying());
    Sound::Update(0.5);  // it begins in this frame
    Sound::Update(0.9);
    EXPECT_NEAR(source->Time(), 0.9, 0.001);
    Sound::Paused(true);
    Sound::Update(5);
    Sound::Paused(false);
    Sound::Update(5);  // the frame in which the player comes back doesn't count
    EXPECT_TRUE(source->IsPlaying());
    Sound::Update(600);  // nor does one in which the computer was asleep
    EXPECT_TRUE(source->IsPlaying());
    Sound::Update(0.2);
    EXPECT_FALSE(source->IsPlaying());

    source->loop = true;
    source->pitch = 2;
    source->Play();
    source->PlayOneShot(source->clip);
    Sound::Update(0);
    Sound::Update(3.2);
    EXPECT_NEAR(source->Time(), std::fmod(6.4, source->clip->Length()), 0.001);
    source->object.Active(false);
    EXPECT_FALSE(source->IsPlaying());
    source->Play();
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(SoundTest, OnlyLoopsThatBeginInAPauseAreHeardAfterIt) {
    const Ref<AudioSource> shots = Source(AudioClip::FromOgg(MakeOgg(1), "tone")), engine = Source(shots->clip);
    engine->loop = true;
    Sound::Paused(true);
    for (const auto& source : {shots, engine}) source->Play(), source->PlayOneShot(source->clip);
    Sound::Paused(false);
    EXPECT_FALSE(shots->IsPlaying());
    ASSERT_EQ(engine->playbacks.size(), 1u);
    EXPECT_FALSE(engine->playbacks[0].once);
}

TEST_F(HeardTest, ADamagedClipIsLoggedAndSilent) {
    std::string damaged = MakeOgg(1);
    damaged.resize(damaged.size() / 2);
    damaged.replace(damaged.size() - 3000, 2000, std::string(2000, 'x'));
    for (const std::string& bytes : {std::string("no sound at all"), std::string(), damaged}) {
        const Ref<AudioSource> source = Source(AudioClip::FromOgg(bytes, "hit"));
        source->Play();
        for (int i = 0; i < 50; ++i) Listen(0.02), std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_TRUE(log.Has(Log::Level::Error, "Sound 'hit'"));
    const Shared<AudioClip> missing = AudioClip::Load("Missing");
    EXPECT_EQ(missing->Length(), 0);
    EXPECT_TRUE(log.Has(Log::Level::Error, "Missing"));
}

TEST_F(HeardTest, SoundsComeFromTheirPlaceAndFadeWithDistance) {
    const Ref<AudioSource> source = Source(ReadyClip(), {10, 0, 0});
    source->loop = true;
    source->Play();
    EXPECT_GT(Listen(0.1).Both(), 0.1);
    const Loudness flat = Listen(0.2);
    EXPECT_NEAR(flat.left, flat.right, 0.01);

    source->spatialBlend = 1;
    source->maxDistance = 65;
    Listen(0.1);
    const Loudness right = Listen(0.2);
    EXPECT_GT(right.right, right.left * 2);

    ears->object.pose.rotation = Quat::Euler(0, 180, 0);
    Listen(0.1);
    const Loudness left = Listen(0.2);
    EXPECT_GT(left.left, left.right * 2);

    source->object.pose.position = {50, 0, 0};
    Listen(0.1);
    EXPECT_NEAR(Listen(0.2).Both() / left.Both(), (65 - 50) / (65 - 10.0), 0.05) << "it fades evenly up to its maxDistance";
    source->object.pose.position = {65, 0, 0};
    Listen(0.1);
    EXPECT_EQ(Listen(0.2).Both(), 0);
    EXPECT_TRUE(source->IsPlaying());
}

TEST_F(HeardTest, AFilterMufflesAndADestroyedSourceFallsSilent) {
    const Ref<AudioSource> source = Source(ReadyClip());
    source->loop = true;
    source->Play();
    Listen(0.1);
    const double open = Listen(0.2).Both();
    source->object.Add<LowPassFilter>()->cutoffFrequency = 4186;  // between the clip's two tones
    Listen(0.1);
    EXPECT_LT(Listen(0.2).Both(), open * 0.9);

    source->object.Destroy();
    StepFrame();
    Listen(0.1);
    EXPECT_EQ(Listen(0.2).Both(), 0);
}

// A wave that is cut off makes a click. Some devices fade it within a millisecond, others take twenty.
TEST_F(HeardTest, ALoopIsFadedInAndOut) {
    const auto secondMoment = [&] { return Listen(0.001, 1000), Listen(0.001, 1000).Both(); };
    const Ref<AudioSource> source = Source(ReadyClip());
    source->loop = true;
    source->Play();
    const double first = secondMoment(), whole = Listen(0.02).Both();
    EXPECT_LT(first, whole * 0.8);
    source->Stop();
    EXPECT_GT(secondMoment(), whole * 0.5);
}

TEST_F(HeardTest, TheLoudestAreHeardAndOthersComeBack) {
    const Shared<AudioClip> clip = ReadyClip(5);
    std::vector<Ref<AudioSource>> sources;
    for (int i = 0; i < 100; ++i) {
        sources.push_back(Source(clip, {0, 0, float(100 - i)}));
        sources.back()->spatialBlend = 1;
        sources.back()->maxDistance = 200;
        sources.back()->Play();
    }
    Listen(0.1);
    const auto heard = [&](int i) { return sources[size_t(i)]->playbacks[0].voice >= 0; };
    EXPECT_FALSE(heard(0));
    EXPECT_TRUE(heard(99));
    EXPECT_EQ(std::ranges::count_if(sources, [](auto& source) { return source->playbacks[0].voice >= 0; }), Sound::heardAtOnce);

    for (int i = 50; i < 100; ++i) sources[size_t(i)]->Stop();
    Listen(0.1);
    EXPECT_FALSE(heard(0));
    EXPECT_TRUE(heard(49));
}

TEST_F(HeardTest, ASoundBeginsWithItsFirstMomentHoweverLateItIsUnpacked) {
    const Ref<AudioSource> source = Source(AudioClip::FromOgg(MakeOgg(2), "call"));
    source->Play();
    while (source->playbacks[0].voice < 0) Listen(0.02), std::this_thread::yield();
    EXPECT_LT(source->Time(), 0.05f);
}

TEST_F(HeardTest, ALongClipIsUnpackedWhileItPlays) {
    const Ref<AudioSource> source = Source(AudioClip::FromOgg(MakeOgg(longClip), "music"));
    source->Play();
    EXPECT_GT(Listen(0.2).Both(), 0.1);
    Listen(0.5);
    Sound::Update(3);  // a frame that is longer than all the sound that is ready
    EXPECT_GT(Listen(1).Both(), 0.1);
    Listen(18);
    EXPECT_FALSE(source->IsPlaying());
    Listen(4);  // the device is behind the clock by that long frame
    EXPECT_EQ(Listen(0.2).Both(), 0);
}

TEST_F(HeardTest, ALongClipIsSilentFromItsDamageOn) {
    std::string damaged = MakeOgg(longClip * 2);
    damaged.replace(damaged.size() / 10, 100, std::string(100, 'x'));
    const Ref<AudioSource> source = Source(AudioClip::FromOgg(damaged, "music"));
    source->loop = true;
    source->Play();
    EXPECT_GT(Listen(1).Both(), 0.1);
    Listen(8);
    EXPECT_EQ(Listen(1).Both(), 0);
    EXPECT_TRUE(log.Has(Log::Level::Error, "Sound 'music'"));
}

// When a headset is unplugged, its device is gone, and so is everything that the device knew.
TEST_F(HeardTest, AnotherDeviceGoesOnWithWhatPlays) {
    for (const double length : {1., longClip}) {
        const Ref<AudioSource> source = Source(ReadyClip(length));
        source->loop = true;
        source->Play();
        ASSERT_GT(Listen(0.2).Both(), 0.1);

        Sound::Close();
        auto next = std::make_unique<MemoryDevice>(Sound::devicesVoices);
        device = next.get();
        Sound::Open(std::move(next));
        while (source->playbacks[0].voice < 0) Listen(0.02), std::this_thread::yield();
        EXPECT_GT(Listen(0.2).Both(), 0.1);
        source->Stop();
    }
}

TEST_F(HeardTest, OthersGiveWayToAVoice) {
    const Ref<AudioSource> engine = Source(ReadyClip()), voice = Source(ReadyClip());
    engine->loop = true;
    engine->Play();
    const double alone = (Listen(0.1), Listen(0.2).Both());
    voice->volume = 0.001f;  // too quiet to change what is measured
    voice->Play();
    Sound::BringForward(voice->clip);
    Listen(0.2);
    EXPECT_LT(Listen(0.2).Both(), alone * 0.7);
    Listen(1.5);
    EXPECT_NEAR(Listen(0.2).Both(), alone, alone * 0.05);

    voice->volume = 0;  // players who have turned voices off don't hear the music pause for them
    voice->Play();
    Sound::BringForward(voice->clip);
    Listen(0.2);
    EXPECT_NEAR(Listen(0.2).Both(), alone, alone * 0.05);
}
