#pragma once

#include <string>
#include <vector>

#include "engine/objects/Coroutine.h"
#include "engine/objects/Handler.h"
#include "engine/objects/Tracked.h"

struct ClassInfo;
struct Contact;
class Collider;
class SceneObject;

// A part of a scene object. The frame loop calls its hooks; override those that are needed, in public. What throws in one
// is logged with the object's path, and the frame goes on.
class Component : public Tracked {
public:
    SceneObject& object;

    virtual void WhenWoken() {}         // once, inside the call that creates or first shows its object
    virtual void WhenEnabled() {}       // now active with everything above it
    virtual void BeforeFirstFrame() {}  // in the first frame after that, when all that came with it have woken
    virtual void EachPhysicsStep() {}
    virtual void EachFrame() {}
    virtual void EachFrameLate() {}  // after every EachFrame
    virtual void WhenDisabled() {}
    virtual void WhenDestroyed() {}  // references to it still work

    virtual void WhenContactBegins(const Contact& contact) {}
    virtual void WhenContactStays(const Contact& contact) {}
    virtual void WhenContactEnds(const Contact& contact) {}
    virtual void WhenEntered(Ref<Collider> visitor) {}  // a trigger below this object
    virtual void WhileInside(Ref<Collider> visitor) {}  // each physics step
    virtual void WhenLeft(Ref<Collider> visitor) {}

    virtual void CheckContent() {}  // asked by --check-content: log what its fields ask for in vain

    virtual void WhenPaused(bool paused) {}  // the whole application, by the device
    virtual void WhenFocused(bool focused) {}
    virtual void WhenQuitting() {}

    // Components with a lower number step first; within a number they step in the order in which they were enabled.
    // Hide it in a class to change it: `static constexpr int frameOrder = -1;`
    static constexpr int frameOrder = 0;

    bool Enabled() const { return enabled; }
    void Enabled(bool on);  // off: no frame hooks; handlers, routines and calls go on
    void Destroy();         // this component only, at the end of the frame

    Routine Run(Routine routine);  // runs to its first wait before it returns
    void StopRoutines();

    // Timed calls go on while the object is hidden. They come after all EachFrame: who asks later for one after 0 seconds gets it in the
    // next frame.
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
    void LogFailure(const char* during) const noexcept;  // inside a catch block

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
    size_t places[3] = {SIZE_MAX, SIZE_MAX, SIZE_MAX};  // in the lists of those that step
};
