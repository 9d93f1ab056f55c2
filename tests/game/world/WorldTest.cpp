#include <gtest/gtest.h>

#include <thread>

#include "engine/content/Resources.h"
#include "engine/device/Log.h"
#include "engine/drawing/ScreenArea.h"
#include "engine/drawing/scene/Camera.h"
#include "engine/drawing/scene/MeshRenderer.h"
#include "engine/net/RealtimeClient.h"
#include "engine/objects/Frame.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/BoxCollider.h"
#include "engine/sound/Sound.h"
#include "game/battle/bonuses/BonusItem.h"
#include "game/battle/bonuses/MapBonus.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/buttons/SoundItem.h"
#include "game/link/profile/DeviceSettings.h"
#include "game/sound/AudioDispatcher.h"
#include "game/sound/AudioObstacleCutoff.h"
#include "game/sound/DispatchedAudioSource.h"
#include "game/world/effects/EffectMover.h"
#include "game/world/effects/EffectPoolDispatcher.h"
#include "game/world/effects/ParticleSystemWrapper.h"
#include "game/world/map/Map.h"
#include "tests/engine/sprites/InterfaceFixture.h"

namespace {
struct World : testing::Test {
    World() {
        Resources::Open(PACKED_CONTENT "/resources");
        camera->tag = "MainCamera";
        camera->Add<Camera>();
    }
    ~World() override { Frame::DestroyEverything(); }
    Log::Record log;
    Ref<SceneObject> camera = SceneObject::Create("Camera");

    static void Run(double seconds) {
        for (; seconds > 0; seconds -= 0.1) {
            StepFrame(0.1);
            Sound::Update(0.1);
        }
    }
};

struct Sounds : World {
    Ref<AudioDispatcher> dispatcher = SceneObject::Create("Sounds")->Add<AudioDispatcher>();
    Shared<AudioClip> click = AudioClip::Load("click"), engine = AudioClip::Load("engine_light");

    Ref<AudioSource> Playing(const Shared<AudioClip>& clip) const {
        for (auto& source : Scenes::FindAll<AudioSource>())
            if (source->clip == clip && source->IsPlaying()) return source;
        return {};
    }
    static size_t Sources() { return Scenes::FindAll<AudioSource>().size(); }
};
}

TEST_F(Sounds, PlayWhereTheyCanBeHeard) {
    AudioDispatcher::PlayClipAtPosition(click, {AudioDispatcher::MaxDistance() + 0.01f, 0, 0});
    EXPECT_FALSE(AudioDispatcher::IsPlaying(click));
    AudioDispatcher::PlayClipAtPosition(click, {AudioDispatcher::MaxDistance(), 0, 0}, 0.5f);
    ASSERT_TRUE(AudioDispatcher::IsPlaying(click));
    EXPECT_FLOAT_EQ(Playing(click)->volume, DeviceSettings::SoundVolume() / 2);
    EXPECT_EQ(Playing(click)->spatialBlend, 1);

    DeviceSettings::SoundVolume(0.8f);  // a new setting counts for all alike, so the half is forgotten
    EXPECT_FLOAT_EQ(Playing(click)->volume, 0.8f);
    AudioDispatcher::Stop(click);
    EXPECT_FALSE(AudioDispatcher::IsPlaying(click));

    const auto blast = SceneObject::Create("Blast")->Add<AudioSource>();
    blast->object.Add<DispatchedAudioSource>();
    EXPECT_FLOAT_EQ(blast->volume, 0.8f) << "from its first moment on";
}

TEST_F(Sounds, AButtonIsHeardThoughItsClickHidesIt) {
    ScreenArea::Size(1920, 1080);
    SceneObject::Create("Interface")->Add<InterfaceCamera>();
    const auto button = SceneObject::Create("Button");
    button->pose.position = {500, 500, 0};
    button->Add<BoxCollider2D>()->size = {200, 80};
    button->Add<ClickableItem>()->OnClick += {&*button, [&] { button->Active(false); }};
    button->Add<SoundItem>()->clickButtonSound = click;
    button->Active(false);
    button->Active(true);  // a SoundItem reads its sound when it is enabled

    InterfaceTest::Down({500, 500}), InterfaceTest::Up({500, 500});
    EXPECT_FALSE(button->Active());
    EXPECT_TRUE(AudioDispatcher::IsPlaying(click));
}

TEST_F(Sounds, CopiesDifferFromTheFirst) {
    const auto playing = [this] {
        std::vector<Ref<AudioSource>> found;
        for (auto& source : Scenes::FindAll<AudioSource>())
            if (source->clip == click && source->IsPlaying()) found.push_back(source);
        return found;
    };
    AudioDispatcher::PlayClipAtPosition(click, Vec3{});
    AudioDispatcher::PlayClipAtPosition(click, Vec3{0.5f, 0, 0});
    ASSERT_EQ(playing().size(), 1u) << "one blow, told by both sides";
    AudioDispatcher::PlayClipAtPosition(click, Vec3{20, 0, 0});
    const auto both = playing();
    ASSERT_EQ(both.size(), 2u);
    EXPECT_NE(both[0]->pitch, both[1]->pitch);
    EXPECT_NE(both[0]->volume, both[1]->volume);
}

TEST_F(Sounds, AreMuffledFromTheirBeginningByWhatStandsBetween) {
    const auto wall = SceneObject::Create("Wall");
    wall->pose.position = {0, 0, 5};
    wall->Add<BoxCollider>()->size = {10, 10, 1};
    const auto isMuffled = [this](Vec3 place) {
        AudioDispatcher::PlayClipAtPosition(click, place);
        const auto source = Playing(click);
        source->Stop();  // so that the next sound can use it
        return source->object.Get<LowPassFilter>()->cutoffFrequency < AudioObstacleCutoff::INITIAL_FREQUENCY;
    };
    EXPECT_TRUE(isMuffled({0, 0, 10}));
    EXPECT_FALSE(isMuffled({0, 0, -10}));
}

TEST_F(Sounds, ShareSourcesAndGiveThemBack) {
    const auto vehicle = SceneObject::Create("Vehicle");
    const auto own = AudioDispatcher::CreateAudioSource(vehicle, AudioDispatcher::Channel::Master);
    for (int i = 0; i < 7; ++i) AudioDispatcher::PlayClipAtPosition(click, Vec3{2.f * float(i), 0, 0}, vehicle);
    EXPECT_EQ(Sources(), 8u) << "five at first, two more, and the vehicle's";
    EXPECT_FALSE(own->IsPlaying());

    // What still plays is left alone, however long ago it began.
    AudioDispatcher::PlayClipAtPosition(engine, /*volume=*/1, vehicle, /*needLoop=*/true);
    Run(45);  // longer than unused sources are kept
    EXPECT_TRUE(AudioDispatcher::IsPlaying(engine));
    EXPECT_LE(Sources(), 6u);  // the first five, and the vehicle's
    EXPECT_TRUE(own);

    // The next sound neither loops nor ends with the vehicle that the last one followed.
    AudioDispatcher::Stop(engine);
    for (int i = 0; i < 6; ++i) AudioDispatcher::PlayClip(click);  // enough to use the source that looped, too
    vehicle->Destroy();
    Run(0.1);
    EXPECT_TRUE(AudioDispatcher::IsPlaying(click));
    Run(5);
    EXPECT_FALSE(AudioDispatcher::IsPlaying(click));
}

TEST_F(Sounds, StartAgainAfterALostConnection) {
    AudioDispatcher::PlayClipAtPosition(engine, /*volume=*/1, &dispatcher->object, /*needLoop=*/true);
    Dispatcher::Send(EventId::BeforeReconnecting);
    Run(0.1);
    EXPECT_FALSE(Playing(engine));
    EXPECT_EQ(Sources(), AudioDispatcher::AUDIO_SOURCE_AMOUNT);

    // Without a dispatcher nothing plays.
    dispatcher->object.Destroy();
    Run(0.1);
    AudioDispatcher::Stop(click);
    AudioDispatcher::PlayClip(click);
    AudioDispatcher::PlayClipAtPosition(click, Vec3{});
    EXPECT_FALSE(AudioDispatcher::IsPlaying(click));
}

namespace {
struct Effects : World {
    Ref<EffectPoolDispatcher> dispatcher = SceneObject::Create("Effects")->Add<EffectPoolDispatcher>();
    Ref<SceneObject> spark = [] {
        Scenes::MakingTemplate making;
        auto made = SceneObject::Create("Spark");  // its particles fly from an object below it
        made->Add<EffectMover>();
        made->Add<AudioSource>()->clip = AudioClip::Load("click");
        auto particles = SceneObject::Create("Particles", made)->Add<ParticleSystem>();
        particles->loop = false;
        particles->duration = 0.2f;
        particles->burst = 3;
        particles->lifetime = {1, 1};
        return made;
    }();

    Ref<SceneObject> Show(Vec3 at, const Ref<SceneObject>& followed = {}) const {
        return EffectPoolDispatcher::GetFromPool(spark, at, {}, followed);
    }
    size_t Copies() const { return dispatcher->object.Children().size(); }
};
}

TEST_F(Effects, AreShownAgainWhenTheyAreOver) {
    const auto first = Show({1, 2, 3});
    EXPECT_EQ(first->Position(), (Vec3{1, 2, 3}));
    Run(0.5);
    EXPECT_NE(Show({}), first) << "it still flies";
    Run(2);
    EXPECT_EQ(Show({4, 5, 6}), first);
    EXPECT_TRUE(first->Get<AudioSource>()->IsPlaying());

    // Effects beyond the 50 that the pool holds are shown all the same, and go afterwards.
    for (int i = 0; i < 60; ++i) EXPECT_TRUE(Show({}));
    EXPECT_TRUE(log.Has(Log::Level::Error, "Overflow effects stack"));
    EXPECT_GT(Copies(), 55u) << "nearly all of the 60 at once";
    Run(3);
    EXPECT_EQ(Copies(), 50u);

    // A second dispatcher comes and goes.
    SceneObject::Create("Other")->Add<EffectPoolDispatcher>()->object.Destroy();
    Run(0.1);
    EXPECT_TRUE(Show({}));
    dispatcher->object.Destroy();
    Run(0.1);
    EXPECT_FALSE(Show({}));
    EXPECT_TRUE(log.Has(Log::Level::Error, "Effect Spark was not showing"));
}

TEST_F(Effects, FollowOnlyTheObjectThatTheyAreGiven) {
    const auto vehicle = SceneObject::Create("Vehicle");
    const auto effect = Show({1, 0, 0}, vehicle);
    vehicle->Position({10, 0, 0});
    Run(0.1);
    EXPECT_EQ(effect->Position(), (Vec3{11, 0, 0}));
    Run(2);
    ASSERT_EQ(Show({5, 0, 0}), effect);
    vehicle->Position({20, 0, 0});
    Run(0.1);
    EXPECT_EQ(effect->Position(), (Vec3{5, 0, 0}));
}

TEST_F(World, ParticlesFadeTogether) {
    const auto fire = SceneObject::Create("Fire");
    fire->Active(false);
    const auto smoke = SceneObject::Create("Smoke", fire)->Add<ParticleSystem>();
    smoke->startColour = {1, 0, 0, 0.5f};
    const auto group = fire->Add<ParticleSystemWrapper>();
    fire->Active(true);
    group->SetChildrenColor({0, 1, 0, 1});
    group->SetChildrenAlpha(0.5f);
    EXPECT_EQ(smoke->startColour, (Colour{0, 1, 0, 0.25f})) << "half as opaque as it was at first";
}

TEST_F(World, ASecondMapLeavesTheFirstInForce) {
    const auto map = SceneObject::Create("Map")->Add<Map>();
    SceneObject::Create("Other")->Add<Map>()->object.Destroy();
    EXPECT_TRUE(log.Has(Log::Level::Error, "found another instance on scene: '/Map'"));
    Run(0.1);
    EXPECT_EQ(Map::Instance, map);
}

TEST_F(World, ABonusShowsWhenItsTimeHasCome) {
    auto effect = SceneObject::Create("Sparks");
    auto bonus = SceneObject::Create("Bonus");
    auto mesh = bonus->Add<MeshRenderer>();
    bonus->Add<BonusItem>()->info.appearanceTime = Realtime().Time() + 0.3;
    auto shown = bonus->Add<MapBonus>();
    shown->appearanceEffect = effect;
    shown->Show();
    effect->Destroy();  // this is the template; the "Sparks" that are still found are the copy that the bonus shows
    Run(0.2);
    EXPECT_FALSE(mesh->Enabled());
    EXPECT_TRUE(Scenes::Find("Sparks"));
    std::this_thread::sleep_for(std::chrono::milliseconds(400));  // the room server's clock is the real one
    Run(0.4);
    EXPECT_TRUE(mesh->Enabled());
    EXPECT_FALSE(Scenes::Find("Sparks"));
}
