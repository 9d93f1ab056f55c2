/*
 * Calls the frame hooks of components, row by row in ascending frame order. A component waits in
 * `joining` until RunFirstFrameHooks gives it a place in the row of each step that it overrides,
 * and RunStep calls it from there. A hook may add or remove components midway, so the lists are
 * walked by index and those that leave are only replaced by null.
 */
#include "engine/objects/World.h"

#include <algorithm>

std::map<int, Stepping::Row> Stepping::rows[3];
std::vector<Component*> Stepping::joining;

void Stepping::Join(Component& component) {
    joining.push_back(&component);
}

void Stepping::Leave(Component& component) {
    std::ranges::replace(joining, &component, nullptr);
    for (int step = 0; step < 3; ++step) {
        size_t& place = component.places[step];
        // SIZE_MAX marks a step without a place, so leaving twice does no harm.
        if (place == SIZE_MAX) continue;
        Row& row = rows[step][component.Class().frameOrder];
        row.components[place] = nullptr;
        row.gaps = true;
        place = SIZE_MAX;
    }
}

void Stepping::RunFirstFrameHooks() {
    // Components that are enabled from here on, by one of these hooks or later in the frame, have their first frame after this one.
    const size_t count = joining.size();
    for (size_t i = 0; i < count; ++i) {
        Component* component = joining[i];
        if (!component) continue;
        if (!component->started) {
            component->started = true;
            Guarded(*component, "BeforeFirstFrame", [&] { component->BeforeFirstFrame(); });
            if (joining[i] != component) continue;  // it hid itself
        }
        for (int step = 0; step < 3; ++step) {
            if (!component->Class().overrides[step]) continue;
            Row& row = rows[step][component->Class().frameOrder];
            component->places[step] = row.components.size();
            row.components.push_back(component);
        }
    }
    // Takes out only the first `count` entries, nulls included. Those that joined during the hooks
    // stay for the next run.
    joining.erase(joining.begin(), joining.begin() + count);
}

void Stepping::CatchUp(const SceneObject& below, Step step, void (Component::*hook)(), const char* name) {
    const auto isInBranch = [&](const SceneObject* object) {
        while (object && object != &below) object = object->parent;
        return bool(object);
    };
    for (size_t i = 0; i < joining.size(); ++i) {
        Component* component = joining[i];
        // One that still waits for BeforeFirstFrame is passed over, as no other hook may come
        // before that one.
        if (component && component->started && component->Class().overrides[int(step)] && isInBranch(&component->object))
            Guarded(*component, name, [&] { (component->*hook)(); });
    }
}

void Stepping::RunStep(Step step, void (Component::*hook)(), const char* name) {
    for (auto& [order, row] : rows[int(step)]) {
        for (size_t i = 0; i < row.components.size(); ++i)
            if (Component* component = row.components[i]) Guarded(*component, name, [&] { (component->*hook)(); });
        if (!row.gaps) continue;
        std::erase(row.components, nullptr);
        // Closing the gaps shifts components: in {A, null, B}, B moves from 2 to 1. With its old
        // place, Leave would clear the wrong entry.
        for (size_t i = 0; i < row.components.size(); ++i) row.components[i]->places[int(step)] = i;
        row.gaps = false;
    }
}
