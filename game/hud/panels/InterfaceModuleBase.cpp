#include "game/hud/panels/InterfaceModuleBase.h"

#include <set>

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/pages/StateEventSender.h"

SCENE_CLASS(InterfaceModuleBase, Component, wrapper, initialState, setInitialStateOnAwake, setInitialStateOnStart, eventsToHide,
            eventsToShow)

void InterfaceModuleBase::WhenWoken() {
    if (setInitialStateOnAwake) SetActive(initialState);
    if (wrapper) wrapper->StateChanged += {this, &InterfaceModuleBase::OnWrapperStateChanged};
    // Through a set, so that an event that is listed twice is handled once.
    for (EventId id : std::set(eventsToShow.begin(), eventsToShow.end())) Dispatcher::Subscribe(id, this, &InterfaceModuleBase::Show);
    for (EventId id : std::set(eventsToHide.begin(), eventsToHide.end())) Dispatcher::Subscribe(id, this, &InterfaceModuleBase::Hide);
}

void InterfaceModuleBase::BeforeFirstFrame() {
    if (setInitialStateOnStart) SetActive(initialState);
}

void InterfaceModuleBase::SetActive(bool active) {
    wrapper->object.Active(active);
    AfterStateChange();
}

bool InterfaceModuleBase::IsActive() const {
    return wrapper->object.Active();
}

void InterfaceModuleBase::GiveWayToStatTable(bool isShown) {
    SetActive(!isShown);
}
