#include "game/gui/pages/ActivationScript.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "game/gui/pages/InterfaceElement.h"
#include "game/gui/tools/MiscToolsLooks.h"

SCENE_RECORD(ActivationScript::ElementStateData, changeActivityEnabled, isActive, textEnabled, text, colorEnabled, color, sizeEnabled, size,
             localPositionEnabled, localPosition, localRotationEnabled, localRotation, localScaleEnabled, localScale)
SCENE_RECORD(ActivationScript::ElementState, go, stateData)
SCENE_RECORD(ActivationScript::ElementStateArray, description, elementsArray)
SCENE_CLASS(ActivationScript, Component, states, activeState, inactiveState, initState)

void ActivationScript::Init() {
    if (std::exchange(isInited, true)) return;
    initState = std::clamp(initState, 0, std::max(0, int(states.size()) - 1));
    state = initState;
    UpdateStateObjects();
}

void ActivationScript::State(int newState) {
    if (newState < 0 || newState >= int(states.size())) return;
    Init();
    if (std::exchange(state, newState) != newState) UpdateStateObjects();
}

void ActivationScript::Activated(bool on) {
    Init();
    State(on ? activeState : inactiveState);
}

std::string ActivationScript::StateString() const {
    const bool isNamed = state < int(states.size()) && !states[state].description.empty();
    return isNamed ? states[state].description : std::to_string(state);
}

void ActivationScript::UpdateStateObjects() {
    if (states.empty()) return;
    for (const auto& [go, change] : states[state].elementsArray) {
        if (!go) continue;
        const auto element = MiscTools::GetSceneObjectInterfaceElement(go);
        if (change.changeActivityEnabled) go->Active(change.isActive);
        if (change.textEnabled) element->SetText(change.text);
        if (change.colorEnabled) element->SetColor(change.color);
        if (change.sizeEnabled) element->SetSize(change.size);
        if (change.localPositionEnabled) element->SetLocalPosition(change.localPosition);
        if (change.localRotationEnabled) element->SetLocalRotation(change.localRotation);
        if (change.localScaleEnabled) element->SetLocalScale(change.localScale);
    }
}
