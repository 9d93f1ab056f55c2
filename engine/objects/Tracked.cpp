/*
 * Turns failures into readable messages. ThrowNone reports a failed dereference with the type's
 * name and, if WhereIs finds it, the field that holds the reference. The other two functions log
 * exceptions that escaped from handlers and tasks.
 */
#include "engine/objects/Tracked.h"

#include <cxxabi.h>

#include <cstdlib>

#include "engine/device/Log.h"
#include "engine/objects/Handler.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/World.h"

std::string TypeName(const std::type_info& type) {
    int status = 0;
    // The result is allocated with malloc, so it is copied into `name` and then freed. On failure
    // it is null, which free accepts, and the raw name is used.
    char* readable = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
    std::string name = status == 0 ? readable : type.name();
    std::free(readable);
    constexpr std::string_view unnamed = "(anonymous namespace)::";
    if (const size_t at = name.find(unnamed); at != std::string::npos) name.erase(at, unnamed.size());
    return name;
}

namespace {
// Names the field that holds a reference, for the log: "PanelSwitch.panelLabel on 'Menu/Box'". Slow, but only needed after a failure.
std::string WhereIs(const void* reference) {
    std::string where;
    const auto look = [&](const SceneObject& object) {
        for (Component* component : object.Components()) {
            const auto* start = reinterpret_cast<const char*>(component);
            const ClassInfo& info = component->Class();
            // Matches by address, so only a reference stored directly inside a component is found.
            // For a local variable or an element of a vector, the result stays empty and ThrowNone
            // leaves out the place.
            if (reference < start || reference >= start + info.size) continue;
            where = component->Describe();
            for (const ClassInfo* one = &info; one; one = one->base)
                for (const Field& field : one->fields)
                    if (field.in(component) == reference) where.insert(where.find(" on '"), "." + field.name);
        }
    };
    for (SceneObject* root : SceneWorld::roots) {
        look(*root);
        for (auto& one : root->Below(HiddenToo)) look(*one);
    }
    return where;
}
}

void ThrowNone(const void* reference, bool wasSet, const std::type_info& type) {
    const std::string where = WhereIs(reference);
    throw NoneError((where.empty() ? "" : where + ": ") + (wasSet ? "the " + TypeName(type) + " is gone: it was destroyed"
                                                                  : "there is no " + TypeName(type) + ": it was never set"));
}

// Rethrows the exception that was caught, to learn what it is.
void LogHandlerFailure(Life* owner) noexcept {
    // `thing` is null once the owner is destroyed; the failure is then logged without a component.
    if (owner && owner->thing && owner->kind == Life::Kind::Component)
        return static_cast<Component*>(owner->thing)->LogFailure("a handler");
    try {
        // Needs an exception that is being handled, so call this only from within a catch block.
        // Otherwise the program terminates.
        throw;
    } catch (const std::exception& error) {
        Log::Error(std::string("a handler failed: ") + error.what());
    } catch (...) {
        Log::Error("a handler failed");
    }
}

// Gets the exception as a pointer, so it also works after the catch block has ended. The pointer
// must not be null.
void LogTaskFailure(std::exception_ptr failure) {
    try {
        std::rethrow_exception(failure);
    } catch (const std::exception& error) {
        Log::Error(std::string("a task failed: ") + error.what());
    } catch (...) {
        Log::Error("a task failed");
    }
}
