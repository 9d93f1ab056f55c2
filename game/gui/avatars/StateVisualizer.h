#pragma once

#include <algorithm>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

// A rule: its objects are shown while all of its flags are set.
template <class Flags>
struct VisualState {
    std::vector<Flags> states;
    std::vector<Ref<SceneObject>> sceneObjectsToSetActive;
};

// Shows and hides objects according to flags. If several rules name the same object, the last one wins.
class StateVisualizer : public Component {
protected:
    template <class Flags>
    static void SetState(Flags flags, const std::vector<VisualState<Flags>>& rules) {
        const auto isSet = [flags](Flags wanted) { return (int(flags) & int(wanted)) == int(wanted); };
        for (const auto& rule : rules)
            for (const auto& one : rule.sceneObjectsToSetActive)
                if (one) one->Active(std::ranges::all_of(rule.states, isSet));
    }
};
