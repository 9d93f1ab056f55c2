/*
 * Checks when a voice line may be said, and which of two lines gives way. A VoiceClip decides for
 * itself, from the number of its tries and the time since it was played. VoiceManager also weighs
 * the priority of a new line against the one being said. The fixture supplies the dispatcher and
 * the camera that playing needs, and sets the clock by hand where intervals matter.
 */
#include <gtest/gtest.h>

#include "engine/content/Resources.h"
#include "engine/drawing/scene/Camera.h"
#include "engine/objects/Frame.h"
#include "game/hud/cameras/GroundCamera.h"
#include "game/hud/voice/VoiceManager.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/sound/AudioDispatcher.h"

namespace {
using enum VoiceEventKey;

struct Voice : testing::Test {
    Voice() {
        Resources::Open(PACKED_CONTENT "/resources");
        SceneObject::Create("Sounds")->Add<AudioDispatcher>();
        const auto camera = SceneObject::Create("Camera");
        camera->Add<Camera>();
        camera->Add<GroundCamera>();  // in battle, lines are played at its camera, or not at all without one
    }
    ~Voice() override { Frame::DestroyEverything(); }

    static VoiceClip Line(VoiceEventKey key, const char* sound, float priority, float interval = 0, int tries = 1) {
        VoiceClip clip;
        clip.eventKey = key;
        clip.variantSounds = {AudioClip::Load(sound)};
        clip.priority = priority;
        clip.intervalLimitSeconds = interval;
        clip.triesLimit = tries;
        return clip;
    }
    // The object stays inactive until locales is filled, so the manager doesn't wake without its
    // lines. The language index has to name the same language as the locale.
    static void Load(std::vector<VoiceClip> clips) {
        constexpr auto language = Localizer::LocalizationLanguage::English;
        ProfileInfo::languageIndex = int(language);
        const auto object = SceneObject::Create("Voice");
        object->Active(false);
        object->Add<VoiceManager>()->locales = {{language, std::move(clips)}};
        object->Active(true);
    }
};
}

TEST_F(Voice, AnswersTheFirstAndTheLastOfItsTries) {
    // Tries are counted in rounds of the limit. With 3, a round is "+-+", so eight tries give +-+
    // +-+ +-. With 4 it is "+--+". Limits of 0 and 2 leave no try between the first and the last,
    // so none is refused.
    for (const auto& [limit, expected] : {std::pair{0, "++++++++"}, {2, "++++++++"}, {3, "+-++-++-"}, {4, "+--++--+"}}) {
        VoiceClip clip = Line(GoodShot, "click", /*priority=*/0, /*interval=*/0, limit);
        std::string answers;
        for (int i = 0; i < 8; ++i) answers += clip.CheckPlaybackAvailability() ? '+' : '-';
        EXPECT_EQ(answers, expected) << limit;
    }
}

TEST_F(Voice, KeepsItsIntervalAndCountsNoTriesMeanwhile) {
    VoiceClip clip = Line(GoodShot, "click", /*priority=*/0, /*interval=*/5, /*tries=*/3);
    Now::time = 0;
    ASSERT_TRUE(clip.CheckPlaybackAvailability());
    clip.Play(/*volume=*/1);
    Now::time = 3;
    // This try falls within the 5 seconds and isn't counted. If it were, the one at 6 would be the
    // third of three and get a yes.
    EXPECT_FALSE(clip.CheckPlaybackAvailability());
    Now::time = 6;
    EXPECT_FALSE(clip.CheckPlaybackAvailability()) << "the second try of three";
    EXPECT_TRUE(clip.CheckPlaybackAvailability());
}

TEST_F(Voice, GivesWayOnlyToALineThatMattersAsMuchAndMayBeSaid) {
    Load({Line(GoodShot, "click", 1), Line(ShellHit, "bonus", 2, 60), Line(EnemyKilled, "victory", 2)});
    VoiceManager::Play(ShellHit);
    // Priority 1 can't interrupt a line of priority 2, so this one is dropped.
    VoiceManager::Play(GoodShot);
    VoiceManager::Play(static_cast<VoiceEventKey>(-1));  // has no line
    EXPECT_TRUE(VoiceManager::IsSaying(ShellHit));

    // An equal priority is enough to interrupt, and the older sound is stopped rather than mixed
    // with the new one.
    VoiceManager::Play(EnemyKilled);
    EXPECT_FALSE(AudioDispatcher::IsPlaying(AudioClip::Load("bonus")));
    // Its priority would do, but it was played a moment ago and has an interval of 60 seconds.
    VoiceManager::Play(ShellHit);  // within its interval
    EXPECT_TRUE(VoiceManager::IsSaying(EnemyKilled));
}
