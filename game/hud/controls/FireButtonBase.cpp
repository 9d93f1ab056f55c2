#include "game/hud/controls/FireButtonBase.h"

#include "engine/data/SceneClass.h"
#include "engine/input/InputMap.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/hud/controls/Input.h"

SCENE_CLASS(FireButtonBase, Component, fireButton, sprFireButton, shellType, areaScalingQualifier)

void FireButtonBase::WhenWoken() {
    touchController = Bravik::Input::TouchController();
    Dispatcher::Subscribe(EventId::WeaponReloaded, {this, &FireButtonBase::OnReloaded});
}

void FireButtonBase::WhenEnabled() {
    InputMap::InputSourceUpdateEvent += {this, &FireButtonBase::InputMap_InputSourceUpdateEvent};
}

void FireButtonBase::WhenDisabled() {
    InputMap::InputSourceUpdateEvent -= {this, &FireButtonBase::InputMap_InputSourceUpdateEvent};
    Press(false);  // nobody else would lift it
}

void FireButtonBase::InputMap_InputSourceUpdateEvent() {
    Press(fireButton->IsPressed());
}

void FireButtonBase::Press(bool pressed) {
    if (touchController) touchController->SetButtonValue(static_cast<int>(shellType), pressed);
}

void FireButtonBase::OnReloaded(EventId, EventInfo* info) {
    const auto* weapon = info->As<EventInfo_I>();
    if (weapon && weapon->int1 == static_cast<int>(shellType)) isReloading = false;
}
