#include "engine/objects/Coroutine.h"

#include <algorithm>
#include <cassert>
#include <vector>

#include "engine/base/MainThread.h"
#include "engine/objects/Component.h"

namespace {
std::vector<Coroutine*>& Waiting() {  // in the order in which the waits began; null where one has ended
    static std::vector<Coroutine*> waiting;
    return waiting;
}

Coroutine* innermost = nullptr;  // of those that are running
}

void CoroutineHolder::Drop() {
    if (!coroutine) return;
    // The coroutine's own frame is the last holder. If it never started, nobody is left who could start it.
    if (--coroutine->holders == 1 && !coroutine->started && !coroutine->finished)
        coroutine->frame.destroy();
    else if (coroutine->holders == 0)
        delete coroutine;
}

void Coroutine::Resume() {
    assert(IsMainThread());
    assert(!running && !finished);
    const CoroutineHolder keep(this);
    resumedFrom = std::exchange(innermost, this);
    running = true;
    frame.resume();
    running = false;
    innermost = resumedFrom;
    if (stopped && !finished) frame.destroy();
}

void Coroutine::Stop() {
    if (finished || stopped) return;
    stopped = true;
    if (running) return;
    const CoroutineHolder keep(this);
    frame.destroy();
}

void Coroutine::FrameEnded() {
    finished = true;
    if (place != SIZE_MAX) Waiting()[place] = nullptr;
    place = SIZE_MAX;
    if (owner) --owner->runningRoutines;
    owner = nullptr;
    condition = nullptr;
}

void Coroutine::WaitFor(Moment when, double dueTime, bool real) {
    moment = when;
    due = dueTime;
    realTime = real;
    earliestFrame = when == Moment::Frame ? Now::frame + 1 : 0;
    condition = nullptr;
    place = Waiting().size();
    Waiting().push_back(this);
}

void Coroutine::WaitUntil(std::function<bool()> asked) {
    assert(asked);
    WaitFor(Moment::Frame, 0, /*realTime=*/false);
    earliestFrame = 0;  // the condition may still come true in this frame
    condition = std::move(asked);
}

bool Coroutine::Due() const {
    if (paused || Now::frame < earliestFrame) return false;
    if (condition) return condition();
    return due <= (realTime ? Now::realTime : Now::time);
}

bool Coroutine::ResumeDue(Moment when, size_t count) {
    bool any = false;
    for (size_t i = 0; i < count; ++i) {
        Coroutine* coroutine = Waiting()[i];
        if (!coroutine || coroutine->moment != when || !coroutine->Due()) continue;
        Waiting()[i] = nullptr;
        coroutine->place = SIZE_MAX;
        coroutine->Resume();
        any = true;
    }
    return any;
}

void Coroutine::ResumeWaiting(Moment when) {
    // Coroutines that begin to wait during this call are left for the next one. But a coroutine that awaits one that has just ended goes on
    // in the same frame, however long the chain is.
    const size_t count = Waiting().size();
    while (ResumeDue(when, count) && when == Moment::Frame) {
    }

    auto& waiting = Waiting();
    std::erase(waiting, nullptr);
    for (size_t i = 0; i < waiting.size(); ++i) waiting[i]->place = i;
}

void Coroutine::StopAll() {
    auto& waiting = Waiting();
    while (!waiting.empty()) {
        if (waiting.back())
            waiting.back()->Stop();  // leaves null in its place; its clean-up may begin other waits behind that
        else
            waiting.pop_back();
    }
}

void Coroutine::StopAllOf(const Component& owner) {
    for (Coroutine* one = innermost; one; one = one->resumedFrom)
        if (one->owner == &owner) one->Stop();
    for (size_t i = 0; i < Waiting().size(); ++i)
        if (Waiting()[i] && Waiting()[i]->owner == &owner) Waiting()[i]->Stop();
}

void Routine::promise_type::unhandled_exception() {
    if (state->owner)
        state->owner->LogFailure("a routine");
    else
        LogTaskFailure(std::current_exception());
}

bool Routine::Awaiter::Begin(Coroutine& outer) {
    if (!inner->started) {
        inPlace = true;
        inner->started = true;
        inner->owner = outer.owner;
        if (outer.owner) ++outer.owner->runningRoutines;
        inner->Resume();
        if (inner->Finished()) return false;
    }
    outer.WaitUntil([inner = inner] { return inner->Finished(); });
    return true;
}
