#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/objects/Coroutine.h"
#include "engine/objects/Handler.h"
#include "engine/objects/Tracked.h"

struct ClassInfo;
struct Contact;
class Collider;
class SceneObject;

// A part of a scene object. The frame loop calls its hooks; overrides must be public. An exception from a hook is logged with the object's
// path, and the frame goes on.
class Component : public Tracked {
public:
    SceneObject& object;

    virtual void WhenWoken() {}         // once, inside the call that creates or first shows its object
    virtual void WhenEnabled() {}       // it is now enabled, and its object is shown
    virtual void BeforeFirstFrame() {}  // before its first frame, when everything created with it has woken
    virtual void EachPhysicsStep() {}
    virtual void EachFrame() {}
    virtual void EachFrameLate() {}  // after EachFrame of all components
    virtual void WhenDisabled() {}
    virtual void WhenDestroyed() {}  // references to it still work

    virtual void WhenContactBegins(const Contact& contact) {}
    virtual void WhenContactStays(const Contact& contact) {}
    virtual void WhenContactEnds(const Contact& contact) {}
    virtual void WhenEntered(Ref<Collider> visitor) {}  // a trigger on or below this object
    virtual void WhileInside(Ref<Collider> visitor) {}  // each physics step
    virtual void WhenLeft(Ref<Collider> visitor) {}

    virtual void CheckContent() {}  // for --check-content: log what its fields name that doesn't exist

    virtual void WhenPaused(bool paused) {}  // the device pauses or resumes the whole application
    virtual void WhenFocused(bool focused) {}
    virtual void WhenQuitting() {}

    // Components with a lower number get their frame hooks first; those with the same number in the order in which they were enabled. To
    // change it, a class declares its own: `static constexpr int frameOrder = -1;`
    static constexpr int frameOrder = 0;

    bool Enabled() const { return enabled; }
    void Enabled(bool on);  // disabled, it gets no frame hooks, but its handlers, routines and timed calls go on
    void Destroy();         // this component only, at the end of the frame

    Routine Run(Routine routine);  // runs the routine up to its first wait before returning
    void StopRoutines();

    // Timed calls go on while the object is hidden. They run after EachFrame, so a call after 0 seconds that is requested later in the
    // frame runs in the next one.
    template <class T>
    void CallAfter(double seconds, void (T::*method)()) {
        Schedule({static_cast<T*>(this), method}, seconds, 0);
    }
    template <class T>
    void CallEvery(double seconds, void (T::*method)(), double first = 0) {
        Schedule({static_cast<T*>(this), method}, first, seconds);
    }
    template <class T>
    bool IsCallPending(void (T::*method)()) {
        return IsScheduled({static_cast<T*>(this), method});
    }
    template <class T>
    void CancelCalls(void (T::*method)()) {
        const Handler<> handler{static_cast<T*>(this), method};
        Cancel(&handler);
    }
    void CancelCalls() { Cancel(nullptr); }

    const ClassInfo& Class() const { return *info; }
    std::string Describe() const;                        // "PanelSwitch on 'Menu/Box'", for the log
    void LogFailure(const char* during) const noexcept;  // call it inside a catch block

protected:
    Component();

private:
    friend class Coroutine;
    friend class SceneObject;
    friend struct Routine::Awaiter;
    friend struct SceneWorld;
    friend struct Stepping;

    void Schedule(Handler<> handler, double after, double every);
    bool IsScheduled(const Handler<>& handler) const;
    void Cancel(const Handler<>* handler);

    const ClassInfo* info = nullptr;
    bool enabled = true;
    bool woken = false;    // WhenWoken has run
    bool shown = false;    // WhenEnabled has run, WhenDisabled not yet
    bool started = false;  // BeforeFirstFrame has run
    bool dying = false;
    int runningRoutines = 0;
    size_t places[3] = {SIZE_MAX, SIZE_MAX, SIZE_MAX};  // its indices in Stepping's rows
};
