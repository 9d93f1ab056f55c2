#include "engine/animation/Animation.h"

#include <gtest/gtest.h>

#include "engine/data/SceneClass.h"
#include "engine/device/Log.h"
#include "engine/objects/Frame.h"

namespace {
struct Bar : Component {
    float fraction = 0;
};
SCENE_CLASS(Bar, Component, fraction)
}

TEST(Curve, GoesThroughItsKeysAndNeverBeyond) {
    const Curve curve{{{0, 0}, {1, 2}, {2, 2}, {3, -1}}};
    for (const auto& key : curve.keys) EXPECT_FLOAT_EQ(curve.At(key.time), key.value);
    for (float t = -1; t < 4; t += 0.01f) {
        EXPECT_LE(curve.At(t), 2);
        EXPECT_GE(curve.At(t), -1);
    }
    EXPECT_FLOAT_EQ(curve.At(1.5f), 2);
    EXPECT_FLOAT_EQ(Curve{}.At(1), 0);
}

TEST(Animation, MovesPlacesAndFieldsAndEnds) {
    auto object = SceneObject::Create("Tank"), gun = SceneObject::Create("Gun", object);
    gun->pose.position.y = 5;
    auto bar = gun->Add<Bar>();
    auto animation = object->Add<Animation>();
    animation->clips = {AnimationClip::Read("a.animation", R"(
Recoil
    Gun z=[0:0 0.5:-1] angleX=[0:0 0.5:100] : Bar fraction=[0:0 0.5:1]
)"),
                        AnimationClip::Read("b.animation", "Turn length=0.1\n    . angleY=[0:0 0.1:90]")};
    animation->Play("Recoil");
    animation->PlayNext("Turn");
    for (int i = 0; i < 5; ++i) StepFrame(0.1);
    EXPECT_FLOAT_EQ(gun->pose.position.z, -1);
    EXPECT_FLOAT_EQ(gun->pose.position.y, 5);
    EXPECT_FLOAT_EQ(bar->fraction, 1);
    EXPECT_TRUE(Near(gun->pose.rotation, Quat::Euler(100, 0, 0)));
    EXPECT_TRUE(animation->IsPlaying());
    for (int i = 0; i < 2; ++i) StepFrame(0.1);
    EXPECT_FALSE(animation->IsPlaying());
    EXPECT_TRUE(Near(object->pose.rotation, Quat::Euler(0, 90, 0)));
    Frame::DestroyEverything();

    EXPECT_THROW(AnimationClip::Read("c.animation", "A\n    B q=[0:0]"), ContentMistake);
    // Times must rise. As floats, 0.6 is rounded up and 0.7 down, yet the same time twice must be refused.
    for (const char* times : {"[1:0 0:1]", "[0:0 0.6:0 0.6:1]", "[0:0 0.7:0 0.7:1]"})
        EXPECT_THROW(AnimationClip::Read("c.animation", std::string("A\n    B x=") + times), ContentMistake) << times;
}

TEST(Animation, LogsWhatItCannotFind) {
    const auto object = SceneObject::Create("Tank");
    object->Add<Bar>();
    const auto animation = object->Add<Animation>();
    for (const char* track : {"Gum x=[0:0]", ". : Bart fraction=[0:0]", ". : Bar fracton=[0:0]"}) {
        const Log::Record log;
        animation->Play(AnimationClip::Read("a.animation", std::string("A\n    ") + track));
        EXPECT_TRUE(log.Has(Log::Level::Warning, "clip 'A' ")) << track;
    }
    Frame::DestroyEverything();
}

TEST(Animation, CrossFadesFromWhereThingsStand) {
    auto object = SceneObject::Create("Body");
    auto animation = object->Add<Animation>();
    object->pose = {{0, 0, 4}, Quat::Euler(-2, 0, 0)};
    animation->CrossFade(AnimationClip::Read("a.animation", "Hold\n    . z=[0:2 1:2] angleX=[0:6 1:6]"), 0.2f);
    for (auto [z, angle] : {std::pair{4.f, -2.f}, {3, 2}, {2, 6}, {2, 6}}) {
        EXPECT_NEAR(object->pose.position.z, z, 0.001f);
        EXPECT_TRUE(Near(object->pose.rotation, Quat::Euler(angle, 0, 0))) << angle;
        StepFrame(0.1);
    }
    Frame::DestroyEverything();
}
