#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"
#include "game/foundation/events/EventId.h"

class StateEventSender;

// A piece of the battle screen. It stands on an object that stays active and shows or hides its wrapper below.
class InterfaceModuleBase : public Component {
public:
    Ref<StateEventSender> wrapper;  // may be missing only where nothing shows or hides the module, not even `initialState`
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
    // For heirs, as their handler of OnStatTableChangeVisibility: the module is hidden while the table is shown.
    void GiveWayToStatTable(bool isShown);
    virtual void AfterStateChange() {}
    virtual void OnWrapperStateChanged(Ref<StateEventSender> sender, bool enabled) {}
};
