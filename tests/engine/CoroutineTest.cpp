#include "engine/objects/Coroutine.h"

#include <gtest/gtest.h>

#include "engine/device/Log.h"
#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"

namespace {
struct Worker : Component {
    std::string did;
    Routine running;

    Routine Blink(int times) {
        Finally clear{[this] { did += "end "; }};
        for (int i = 0; i < times; ++i) {
            did += std::to_string(i) + " ";
            co_await NextFrame;
        }
    }
    Routine Outer() {
        co_await Blink(2);
        did += "outer ";
    }
    Routine StopsItself() {
        co_await NextFrame;
        running.Stop();
        did += "still ";  // the step that stops it runs to its end
        co_await NextFrame;
        did += "never ";
    }
    Routine Fails() {
        co_await NextFrame;
        throw std::runtime_error("on purpose");
    }
    Routine Waits() {
        co_await Fails();
        did += "on ";
    }
    Routine WaitsForTheGone() {
        const auto other = SceneObject::Create("Other");
        other->Destroy();
        co_await Until{[other] { return !other->Active(); }};
        did += "never ";
    }
    Task<int> Add(int a, int b, double seconds = 0) {
        co_await Seconds(seconds);
        if (!Alive()) co_return -1;
        co_return a + b;
    }
    Task<> Sum() {
        int sum = co_await Add(1, 2);
        sum += co_await Add(3, 4);
        did += std::to_string(sum) + " ";
    }
};

struct Coroutines : testing::Test {
    ~Coroutines() override { Frame::DestroyEverything(); }
    std::string Did() { return std::exchange(worker->did, ""); }

    Log::Record log;
    Ref<SceneObject> object = SceneObject::Create("Worker");
    Ref<Worker> worker = object->Add<Worker>();
};
}

TEST_F(Coroutines, RoutinesStepEachFrameAndEndWithTheirObject) {
    Routine blink = worker->Run(worker->Blink(10));
    EXPECT_EQ(Did(), "0 ");  // Run goes on to the first wait
    StepFrame();
    EXPECT_EQ(Did(), "1 ");
    blink.Pause();
    StepFrame();
    EXPECT_EQ(Did(), "");
    blink.Resume();
    object->Active(false);
    EXPECT_EQ(Did(), "end ");
    EXPECT_FALSE(blink.Running());
    blink.Stop();                                           // it has ended already, so nothing happens
    EXPECT_FALSE(worker->Run(worker->Blink(1)).Running());  // it can't start while hidden
    EXPECT_EQ(Did(), "");
}

TEST_F(Coroutines, ARoutineRunsInPlaceOfAnother) {
    Routine outer = worker->Run(worker->Outer());
    for (int i = 0; i < 3; ++i) StepFrame();
    EXPECT_EQ(Did(), "0 1 end outer ");

    outer = worker->Run(worker->Outer());
    outer.Stop();
    StepFrame();
    EXPECT_EQ(Did(), "0 end ");
}

TEST_F(Coroutines, TheStepThatStopsItRunsToItsEnd) {
    worker->running = worker->Run(worker->StopsItself());
    for (int i = 0; i < 3; ++i) StepFrame();
    EXPECT_EQ(Did(), "still ");
}

TEST_F(Coroutines, AFailureEndsOneRoutineAndIsLogged) {
    worker->Run(worker->Waits());
    worker->Run(worker->WaitsForTheGone());
    for (int i = 0; i < 3; ++i) StepFrame();
    EXPECT_EQ(Did(), "on ");
    EXPECT_TRUE(log.Has(Log::Level::Error, "on 'Worker': a routine failed: on purpose"));
    EXPECT_TRUE(log.Has(Log::Level::Error, "on 'Worker': a routine failed: the SceneObject is gone"));
}

TEST_F(Coroutines, TasksHaveResultsAndOutliveTheirComponent) {
    Task<> sum = worker->Sum();
    for (int i = 0; i < 3; ++i) StepFrame();
    EXPECT_EQ(Did(), "10 ");

    Task<int> late = worker->Add(1, 1, 0.03);
    object->Destroy();
    for (int i = 0; i < 3; ++i) StepFrame();
    EXPECT_EQ(late.Result(), -1);
}

static Task<int> OneMore(Task<int> than) {
    co_return co_await than + 1;
}

TEST_F(Coroutines, AnOutcomeReachesThoseWhoAwaitItOrTheLog) {
    Outcome<int> outcome;
    Task<int> first = OneMore(outcome.task), second = OneMore(outcome.task);
    outcome.Set(1);
    outcome.Set(5);                // only the first counts
    EXPECT_TRUE(first.Running());  // whatever awaits it resumes in the next frame, never inside Set
    StepFrame();
    EXPECT_EQ(first.Result(), 1 + 1);
    EXPECT_EQ(second.Result(), 1 + 1);

    Outcome<int> failing;
    Task<int> third = OneMore(failing.task);
    failing.Fail(std::make_exception_ptr(std::runtime_error("no answer")));
    StepFrame();
    EXPECT_THROW(third.Result(), std::runtime_error);
    EXPECT_FALSE(log.Has(Log::Level::Error, "no answer"));
    {  // a failure that nobody has asked for is logged when its task is destroyed
        Outcome<int> ignored;
        Task<int> nobody = OneMore(ignored.task);
        ignored.Fail(std::make_exception_ptr(std::runtime_error("nobody asked")));
        StepFrame();
    }
    EXPECT_TRUE(log.Has(Log::Level::Error, "a task failed: nobody asked"));
}

static Task<> NoteAfter(double seconds, char name, std::string* order) {
    co_await Seconds(seconds);
    *order += name;
}

TEST_F(Coroutines, WaitsResumeInTheOrderInWhichTheyBegan) {
    std::string order;
    Task<> a = NoteAfter(0.05, 'a', &order), b = NoteAfter(0, 'b', &order), c = NoteAfter(0.05, 'c', &order),
           d = NoteAfter(0.04, 'd', &order);
    StepFrame(0.01);
    EXPECT_EQ(order, "b");
    StepFrame(0.06);
    EXPECT_EQ(order, "bacd");
}

static Task<> BeginsAnotherAtItsEnd(int others, std::string* ended) {
    const Finally cleanUp{[=] {
        *ended += std::to_string(others) + " ";
        if (others > 0) BeginsAnotherAtItsEnd(others - 1, ended);
    }};
    co_await NextFrame;
}

TEST_F(Coroutines, StoppingAllStopsWhatTheirCleanUpBegins) {
    std::string ended;
    BeginsAnotherAtItsEnd(2, &ended);
    Frame::DestroyEverything();
    EXPECT_EQ(ended, "2 1 0 ");
}
