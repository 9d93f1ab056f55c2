#pragma once

#include <coroutine>
#include <cstdint>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <stdexcept>
#include <utility>

#include "engine/objects/Now.h"
#include "engine/objects/Tracked.h"

class Component;

// Code that waits across frames is written as a coroutine:
//  - A Routine belongs to a component: Run(Blink()) starts it, and it ends with the component or when its object is hidden.
//  - A Task goes on even then, and has a result: `bool paid = co_await Buy(id);`. Check Alive() after every wait in a task.
// Both run up to their first wait inside the call that starts them. From then on they run on the main thread, in the order in which
// their waits began. Take parameters by value, and never make a lambda a coroutine: references and captures would dangle after the wait.

// A coroutine as others see it. This outlives the coroutine's own frame.
class Coroutine {
public:
    enum class Moment : unsigned char { Frame, PhysicsStep, EndOfFrame };

    void Resume();
    void Stop();  // at once, or at its next wait if it is running now
    bool Finished() const { return finished; }

    // Called by what the coroutine awaits.
    void WaitFor(Moment moment, double due, bool realTime);
    void WaitUntil(std::function<bool()> condition);

    // Called by the frame loop, and at the program's end.
    static void ResumeWaiting(Moment moment);
    static void StopAll();
    static void StopAllOf(const Component& owner);

    std::coroutine_handle<> frame;  // the memory of its local variables, not a frame of the game
    Component* owner = nullptr;
    std::exception_ptr failure;
    bool started = false, paused = false;

    virtual ~Coroutine() = default;
    void FrameEnded();  // called when `frame` is destroyed: the coroutine has ended or was stopped

private:
    friend class CoroutineHolder;
    bool Due() const;
    static bool ResumeDue(Moment moment, size_t count);

    int holders = 0;
    bool running = false, stopped = false, finished = false;

    Moment moment = Moment::Frame;
    bool realTime = false;
    int earliestFrame = 0;
    double due = 0;
    std::function<bool()> condition;
    size_t place = SIZE_MAX;           // its index in the list of waiting coroutines
    Coroutine* resumedFrom = nullptr;  // the one that was running when this one was resumed
};

class CoroutineHolder {
public:
    CoroutineHolder() = default;
    explicit CoroutineHolder(Coroutine* held) : coroutine(held) { ++held->holders; }
    CoroutineHolder(const CoroutineHolder& other) : coroutine(other.coroutine) {
        if (coroutine) ++coroutine->holders;
    }
    CoroutineHolder(CoroutineHolder&& other) noexcept : coroutine(other.coroutine) { other.coroutine = nullptr; }
    CoroutineHolder& operator=(CoroutineHolder other) {
        std::swap(coroutine, other.coroutine);
        return *this;
    }
    ~CoroutineHolder() { Drop(); }

    Coroutine* operator->() const { return coroutine; }
    Coroutine* Get() const { return coroutine; }
    explicit operator bool() const { return coroutine; }

private:
    void Drop();
    Coroutine* coroutine = nullptr;
};

// Besides routines and tasks, `co_await` takes NextFrame, NextPhysicsStep, EndOfFrame, Seconds(1), RealSeconds(1) and Until{condition}.
// The condition is checked each frame. Seconds(0) still waits for the next frame.
struct Wait {
    Coroutine::Moment moment = Coroutine::Moment::Frame;
    double seconds = 0;
    bool realTime = false;

    bool await_ready() const { return false; }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> handle) const {
        handle.promise().state->WaitFor(moment, seconds + (realTime ? Now::realTime : Now::time), realTime);
    }
    void await_resume() const {}
};

inline constexpr Wait NextFrame{}, NextPhysicsStep{Coroutine::Moment::PhysicsStep}, EndOfFrame{Coroutine::Moment::EndOfFrame};
inline Wait Seconds(double seconds) {
    return {Coroutine::Moment::Frame, seconds};
}
inline Wait RealSeconds(double seconds) {
    return {Coroutine::Moment::Frame, seconds, true};
}

struct Until {
    std::function<bool()> condition;
    std::exception_ptr failure{};  // thrown by the condition, and rethrown in the waiting coroutine

    bool await_ready() const { return condition(); }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> handle) {
        handle.promise().state->WaitUntil([this] {
            try {
                return condition();
            } catch (...) {
                failure = std::current_exception();
                return true;
            }
        });
    }
    void await_resume() const {
        if (failure) std::rethrow_exception(failure);
    }
};

class Routine {
public:
    struct promise_type {
        promise_type() { state->frame = std::coroutine_handle<promise_type>::from_promise(*this); }
        ~promise_type() { state->FrameEnded(); }
        Routine get_return_object() { return Routine(state); }
        std::suspend_always initial_suspend() { return {}; }
        std::suspend_never final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception();

        CoroutineHolder state{new Coroutine};
    };

    Routine() = default;

    // Does nothing if the routine has ended. A routine that stops itself still runs up to its next wait.
    void Stop() const {
        if (coroutine) coroutine->Stop();
    }
    void Pause() const {
        if (coroutine) coroutine->paused = true;
    }
    void Resume() const {
        if (coroutine) coroutine->paused = false;
    }
    bool Running() const { return coroutine && coroutine->started && !coroutine->Finished(); }

    // `co_await Blink()` runs a routine in place: it has the same owner, and stops when the routine that awaits it does.
    // `co_await blinking` only waits for a routine that is already running.
    struct Awaiter {
        CoroutineHolder inner;
        bool inPlace = false;

        ~Awaiter() {
            if (inPlace) inner->Stop();
        }
        bool await_ready() const { return !inner || inner->Finished(); }
        template <class Promise>
        bool await_suspend(std::coroutine_handle<Promise> handle) {
            return Begin(*handle.promise().state.Get());
        }
        void await_resume() const {}

    private:
        bool Begin(Coroutine& outer);
    };
    Awaiter operator co_await() const { return {coroutine}; }

private:
    friend class Component;
    explicit Routine(CoroutineHolder made) : coroutine(std::move(made)) {}

    CoroutineHolder coroutine;
};

// A task's result, which outlives the coroutine's own frame.
template <class T>
struct TaskState : Coroutine {
    ~TaskState() override { LogUntakenFailure(); }
    T Take() {
        ThrowFailure();
        if constexpr (!std::is_void_v<T>) return *value;  // a copy: several may await the same task
    }
    void ThrowFailure();
    void LogUntakenFailure();

    std::conditional_t<std::is_void_v<T>, bool, std::optional<T>> value{};
    bool failureTaken = false;
};

void LogTaskFailure(std::exception_ptr failure);

template <class T>
void TaskState<T>::ThrowFailure() {
    if (!failure) {
        if (!value) throw std::runtime_error("the task was stopped and has no result");
        return;
    }
    failureTaken = true;
    std::rethrow_exception(failure);
}

template <class T>
void TaskState<T>::LogUntakenFailure() {
    if (failure && !failureTaken) LogTaskFailure(failure);
}

template <class T>
struct TaskReturn {
    template <class U = T>  // so that `co_return {}` works
    void return_value(U&& result) {
        State().value.emplace(std::forward<U>(result));
    }
    CoroutineHolder state{new TaskState<T>};
    TaskState<T>& State() const { return static_cast<TaskState<T>&>(*state.Get()); }
};

template <>
struct TaskReturn<void> {
    void return_void() { State().value = true; }
    CoroutineHolder state{new TaskState<void>};
    TaskState<void>& State() const { return static_cast<TaskState<void>&>(*state.Get()); }
};

template <class T = void>
class Task {
public:
    struct promise_type : TaskReturn<T> {
        promise_type() { Begin(); }
        // A task that is a member function keeps its object's memory until it ends.
        template <class First, class... Rest>
            requires std::is_base_of_v<Tracked, First>
        explicit promise_type(First& self, Rest&...) : hold(self) {
            Begin();
        }
        ~promise_type() { this->state->FrameEnded(); }
        Task get_return_object() { return Task(this->state); }
        std::suspend_never initial_suspend() { return {}; }
        std::suspend_never final_suspend() noexcept { return {}; }
        void unhandled_exception() { this->state->failure = std::current_exception(); }

        Hold hold;

    private:
        void Begin() {
            this->state->frame = std::coroutine_handle<promise_type>::from_promise(*this);
            this->state->started = true;
        }
    };

    Task() = default;
    bool Running() const { return coroutine && !coroutine->Finished(); }

    struct Awaiter {
        CoroutineHolder inner;

        bool await_ready() const { return !inner || inner->Finished(); }
        template <class Promise>
        void await_suspend(std::coroutine_handle<Promise> handle) {
            handle.promise().state->WaitUntil([inner = inner] { return inner->Finished(); });
        }
        T await_resume() { return Task(inner).Result(); }
    };
    Awaiter operator co_await() const { return {coroutine}; }

    // The value of a finished task. Throws if the task failed or was stopped.
    T Result() const {
        if (!coroutine) throw std::runtime_error("there is no task to take a result from");
        return static_cast<TaskState<T>&>(*coroutine.Get()).Take();
    }

private:
    explicit Task(CoroutineHolder made) : coroutine(std::move(made)) {}

    CoroutineHolder coroutine;
};

// The compiler passes the types of a coroutine's parameters to this trait, so they can be checked here. For a member function, the first
// one is its object. A const one must be Tracked: any other belongs to a lambda, or is the parameter of a free function.
template <class Result, class First, class... Rest>
    requires std::is_same_v<decltype(Result::promise_type::state), CoroutineHolder>  // a Task or a Routine
struct std::coroutine_traits<Result, First, Rest...> {
    using Object = std::remove_reference_t<First>;
    static constexpr bool mayBeObject = !std::is_const_v<Object> || std::is_convertible_v<Object*, const Tracked*>;
    static_assert((!std::is_reference_v<First> || mayBeObject) && !(std::is_reference_v<Rest> || ...),
                  "take a coroutine's parameters by value, and make no lambda one: both would dangle after the first wait");
    using promise_type = typename Result::promise_type;
};

// A result that other code will deliver:
//     Outcome<bool> bought;  ...  bought.Set(true);    and elsewhere    co_await bought.task
// Whoever awaits it goes on when waiting coroutines are next resumed, never inside Set. Only the first result counts.
template <class T = void>
class Outcome {
    struct Nothing {};
    using Value = std::conditional_t<std::is_void_v<T>, Nothing, T>;
    struct State {
        std::optional<Value> value;
        std::exception_ptr failure;
        bool Done() const { return value || failure; }
    };

public:
    void Set(Value result = {}) const {
        if (!state->Done()) state->value = std::move(result);
    }
    void Fail(std::exception_ptr failure) const {
        if (!state->Done()) state->failure = std::move(failure);
    }
    bool Done() const { return state->Done(); }

private:
    static Task<T> Follow(std::shared_ptr<State> state) {
        co_await Until{[state] { return state->Done(); }};
        if (state->failure) std::rethrow_exception(state->failure);
        if constexpr (!std::is_void_v<T>) co_return *state->value;
    }

    std::shared_ptr<State> state = std::make_shared<State>();

public:
    Task<T> task = Follow(state);  // must be declared after `state`, which it uses
};

// Cleanup that runs even if the routine is stopped: `Finally clear{[this] { busy = false; }};`
struct Finally {
    std::function<void()> action;
    ~Finally() { action(); }
};
