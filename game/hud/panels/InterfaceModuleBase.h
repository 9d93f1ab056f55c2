#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"
#include "game/foundation/events/EventId.h"

class StateEventSender;

// A piece of the battle screen. It sits on an object that stays active, and shows or hides the wrapper below it.
class InterfaceModuleBase : public Component {
public:
    Ref<StateEventSender> wrapper;  // needed as soon as anything shows or hides the module, and `initialState` does so by default
    bool initialState = false;
    bool setInitialStateOnAwake = true, setInitialStateOnStart = false;
    std::vector<EventId> eventsToHide, eventsToShow;

    virtual void SetActive(bool active);
    virtual bool IsActive() const;
    void Show() { SetActive(true); }
    void Hide() { SetActive(false); }
    void Toggle() { SetActive(!IsActive()); }

    void WhenWoken() override;
    void BeforeFirstFrame() override;

protected:
    // For derived classes that handle OnStatTableChangeVisibility: hides the module while the table is shown.
    void GiveWayToStatTable(bool isShown);
    virtual void AfterStateChange() {}
    virtual void OnWrapperStateChanged(Ref<StateEventSender> sender, bool enabled) {}
};
