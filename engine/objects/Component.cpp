#include "engine/objects/Component.h"

#include <cassert>

#include "engine/base/MainThread.h"
#include "engine/device/Log.h"
#include "engine/objects/World.h"

namespace {
SceneObject* making = nullptr;  // the object whose component is being constructed
}

Component::Component() : object(*making) {
    assert(making && "a component is made by SceneObject::Add, never by itself");
    life->kind = Life::Kind::Component;
}

Component* SceneObject::Make(const ClassInfo& info) {
    assert(IsMainThread());
    if (!info.create) throw std::logic_error(info.name + " is abstract and can't stand on an object");
    SceneObject* outer = std::exchange(making, this);
    Component* component = info.create();
    making = outer;
    component->info = &info;
    components.push_back(component);
    return component;
}

Component* SceneObject::Add(const ClassInfo& info) {
    Component* component = Make(info);
    SceneWorld::RunHooks({component});
    return component;
}

void Component::Enabled(bool on) {
    if (enabled == on) return;
    enabled = on;
    SceneWorld::RunHooks({this});
}

void Component::Destroy() {
    assert(IsMainThread());
    if (dying) return;
    dying = true;
    if (!object.Root()->isTemplate) return SceneWorld::dyingComponents.push_back(this);
    // A template may be copied before the frame ends, so its component goes at once.
    life->alive = false;
    std::erase(object.components, this);
    SceneWorld::Bury(this);
}

Routine Component::Run(Routine routine) {
    assert(IsMainThread());
    Coroutine* coroutine = routine.coroutine.Get();
    if (!coroutine || coroutine->started) return routine;
    if (!object.Shown()) {
        Log::Warning(Describe() + ": a routine can't start while its object is hidden");
        return {};
    }
    coroutine->started = true;
    coroutine->owner = this;
    ++runningRoutines;
    coroutine->Resume();
    return routine;
}

void Component::StopRoutines() {
    if (runningRoutines > 0) Coroutine::StopAllOf(*this);
}

std::string Component::Describe() const {
    return info->name + " on '" + object.Path() + "'";
}

void Component::LogFailure(const char* during) const noexcept {
    try {
        throw;
    } catch (const std::exception& error) {
        Log::Error(Describe() + ": " + during + " failed: " + error.what());
    } catch (...) {
        Log::Error(Describe() + ": " + during + " failed");
    }
}
