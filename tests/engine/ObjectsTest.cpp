#include <gtest/gtest.h>

#include "engine/device/Log.h"
#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/Scenes.h"

namespace {
std::string heard;  // what the components below report, in order

struct Reporter : Component {
    void WhenWoken() override { heard += "woken "; }
    void WhenEnabled() override { heard += "enabled "; }
    void BeforeFirstFrame() override { heard += "first "; }
    void EachPhysicsStep() override { heard += "physics "; }
    void EachFrame() override { heard += "frame "; }
    void EachFrameLate() override { heard += "late "; }
    void WhenDisabled() override { heard += "disabled "; }
    void WhenDestroyed() override { heard += Alive() ? "destroyed " : "dead "; }
};

struct Early : Reporter {
    static constexpr int frameOrder = -1;
    void EachFrame() override { heard += "early "; }
};

std::string Heard() {
    return std::exchange(heard, "");
}

struct Objects : testing::Test {
    ~Objects() override { Frame::DestroyEverything(); }
    Log::Record log;
};
}

TEST_F(Objects, HooksComeInTheirOrder) {
    auto object = SceneObject::Create("Box");
    object->Add<Reporter>();
    object->Add<Early>();
    EXPECT_EQ(Heard(), "woken enabled woken enabled ");
    StepFrame();
    EXPECT_EQ(Heard(), "first first physics physics early frame late late ");

    object->Active(false);
    object->Active(false);
    StepFrame();
    EXPECT_EQ(Heard(), "disabled disabled ");
    object->Active(true);  // EachFrame comes again from the next frame on, BeforeFirstFrame never
    EXPECT_EQ(Heard(), "enabled enabled ");
    Frame::CatchUp(*object);                       // or at once, for an object that is drawn in this frame
    EXPECT_EQ(Heard(), "frame early late late ");  // a single object catches up in the order of its components, whatever their frameOrder

    object->Get<Early>()->Destroy();
    object->Destroy();
    EXPECT_EQ(Heard(), "");
    EXPECT_TRUE(object);  // it lasts until the frame ends, though nothing finds it any more
    EXPECT_FALSE(Scenes::Find("Box"));
    StepFrame();
    EXPECT_FALSE(object);
    EXPECT_TRUE(Heard().ends_with("disabled destroyed disabled destroyed "));
}

TEST_F(Objects, DieOnceEvenWhenALastHookDestroysThem) {
    struct Tidy : Component {
        void WhenDestroyed() override { object.Child("Child")->Destroy(); }
    };
    auto parent = SceneObject::Create("Parent");
    SceneObject::Create("Child", parent)->Add<Reporter>();
    parent->Add<Tidy>();
    parent->Destroy();
    Heard();
    StepFrame();
    EXPECT_TRUE(Heard().ends_with("late disabled destroyed "));
}

TEST_F(Objects, WakeWhenFirstShownAndTogether) {
    auto hidden = SceneObject::Create("Hidden");
    hidden->Active(false);
    auto child = SceneObject::Create("Child", hidden);
    child->Add<Reporter>();
    SceneObject::Create("Other", hidden)->Add<Reporter>();
    EXPECT_EQ(Heard(), "");
    EXPECT_TRUE(child->Active());
    EXPECT_FALSE(child->Shown());
    hidden->Active(true);
    hidden->Active(false);
    EXPECT_EQ(Heard(), "woken woken enabled enabled disabled disabled ");
}

TEST_F(Objects, UsingNoneIsReportedAndTheFrameGoesOn) {
    struct Careless : Component {
        Ref<SceneObject> target;
        void EachFrame() override { target->Active(false); }
    };
    auto object = SceneObject::Create("Careless"), target = SceneObject::Create("Target");
    object->Add<Careless>()->target = target;
    SceneObject::Create("Other")->Add<Reporter>();
    target->Destroy();
    StepFrame();
    Heard();
    StepFrame();
    EXPECT_EQ(Heard(), "physics frame late ");
    EXPECT_TRUE(log.Has(Log::Level::Error, "on 'Careless': EachFrame failed: ")) << log.Lines().back().text;
    EXPECT_TRUE(log.Has(Log::Level::Error, "the SceneObject is gone: it was destroyed"));
}

TEST_F(Objects, AChildKeepsItsPlaceInTheWorldWhenAskedAndOtherwiseInItsParent) {
    auto parent = SceneObject::Create("Parent"), child = SceneObject::Create("Child");
    parent->pose = {{10, 0, 0}, Quat::Euler(0, 90, 0)};
    child->Parent(parent, /*keepWorldPose=*/true);
    EXPECT_LT(child->Position().Length(), 1e-5f);
    child->Parent({});
    EXPECT_NEAR(child->Position().Length(), 10, 1e-5f);  // as far from the origin as it was from its parent
    child->Parent(parent);
    parent->Parent(child);  // refused
    EXPECT_TRUE(log.Has(Log::Level::Error, "'Parent' can't stand below itself"));
    EXPECT_FALSE(parent->Parent());
    EXPECT_EQ(child->Path(), "Parent/Child");
    EXPECT_EQ(parent->Child("Child"), child);
}

TEST_F(Objects, HandlersMayChangeAnEventWhileItRuns) {
    struct Listener : Component {
        Event<int>* event = nullptr;
        int calls = 0;
        void Once(int) {
            ++calls;
            *event -= {this, &Listener::Once};
            *event += {this, &Listener::Always};
        }
        void Always() { ++calls; }
        void Fail(int) { throw std::runtime_error("on purpose"); }
    };
    Event<int> event;
    auto object = SceneObject::Create("Listener");
    auto listener = object->Add<Listener>();
    listener->event = &event;
    event += {listener, &Listener::Fail};
    event += {listener, &Listener::Once};
    event(1);
    EXPECT_EQ(listener->calls, 1);
    event(2);
    event(3);
    EXPECT_EQ(listener->calls, 3);
    EXPECT_TRUE(log.Has(Log::Level::Error, "a handler failed: on purpose"));
    EXPECT_TRUE(event);
    object->Destroy();
    StepFrame();
    EXPECT_FALSE(event);
    event(4);
}

TEST_F(Objects, TimedCallsRunWhileHiddenAndEndWithTheirComponent) {
    struct Clock : Component {
        int ticks = 0, rings = 0;
        void Tick() { ++ticks; }
        void Ring() { ++rings; }
    };
    auto object = SceneObject::Create("Clock");
    auto clock = object->Add<Clock>();
    clock->CallEvery(0.05, &Clock::Tick);
    clock->CallAfter(0.02, &Clock::Ring);
    EXPECT_TRUE(clock->IsCallPending(&Clock::Ring));
    StepFrame(0.01);
    EXPECT_EQ(clock->ticks, 1);  // the first call comes at once
    object->Active(false);
    for (int i = 0; i < 10; ++i) StepFrame(0.01);
    EXPECT_EQ(clock->ticks, 3);
    EXPECT_EQ(clock->rings, 1);
    clock->CancelCalls(&Clock::Tick);
    EXPECT_FALSE(clock->IsCallPending(&Clock::Tick));
}

TEST_F(Objects, ScenesReplaceOneAnother) {
    SceneObject::Create("Old")->Add<Reporter>();
    auto kept = SceneObject::Create("Kept");
    kept->KeepAcrossScenes();
    Scenes::Replace("first", [] {});
    StepFrame();
    Heard();
    EXPECT_FALSE(Scenes::Find("Old"));
    EXPECT_TRUE(kept);

    struct Ear : Component {
        void Changed(std::string from, std::string to) { heard += from + ">" + to + " "; }
    };
    Scenes::activeChanged += {kept->Add<Ear>(), &Ear::Changed};
    Scenes::Replace("second", [] {
        SceneObject::Create("A")->Add<Reporter>();
        SceneObject::Create("B")->Add<Reporter>();
    });
    EXPECT_EQ(Scenes::ActiveName(), "first");
    StepFrame();
    EXPECT_EQ(Heard(), "woken woken enabled enabled first>second ");
}

TEST_F(Objects, WhatALastHookMakesGoesToo) {
    struct Leaver : Component {
        void WhenDestroyed() override { SceneObject::Create("Late", &object)->Add<Reporter>(); }
    };
    auto object = SceneObject::Create("Leaver");
    object->Add<Leaver>();
    object->Destroy();
    StepFrame();
    EXPECT_FALSE(Scenes::Find("Late"));
}

// A vehicle does this with its muzzle flash.
TEST_F(Objects, WhatALastHookHangsElsewhereLivesOn) {
    struct Giver : Component {
        void WhenDestroyed() override { object.Child("Heirloom")->Parent(Scenes::Find("Heir")); }
    };
    const auto giver = SceneObject::Create("Giver"), heir = SceneObject::Create("Heir"), heirloom = SceneObject::Create("Heirloom", giver);
    giver->Add<Giver>();
    SceneObject::Create("Inner", heirloom)->Add<Reporter>();
    giver->Destroy();
    StepFrame();
    ASSERT_TRUE(heirloom);
    Heard();
    heir->Destroy();
    StepFrame();
    EXPECT_EQ(Heard(), "physics frame late disabled destroyed ");
}
