#pragma once

#include "engine/objects/Component.h"
#include "game/gui/pages/IActivatable.h"

class StateActiveChangeNotifier;

// Base of the hangar's pages. What a page shows stands below its child "Wrapper"; the page itself is always there. A class that
// derives from this one works in the protected hooks and needn't ask whether the hangar is ready: only Create comes earlier.
class HangarPage : public Component, public IActivatable {
public:
    bool assignCameraToAnchors = false;        // to those that have none
    Ref<StateActiveChangeNotifier> m_wrapper;  // when left out, the child's

    void SetActive(bool on) override;
    bool IsActive() const override;

    void WhenWoken() override;
    void BeforeFirstFrame() override;
    void WhenDestroyed() override;

protected:
    virtual void Create() {}          // the page has woken
    virtual void Init() {}            // the hangar is ready
    virtual void ProfileChanged() {}  // after Init, and after each load of the profile: a hidden page hears of it when it is shown
    virtual void Show() {}
    virtual void Hide() {}

private:
    // The page is being destroyed. Private, as it hides Component::Destroy: a page that calls it by mistake doesn't compile.
    virtual void Destroy() {}

    void FindWrapper();
    void AfterHangarInit();
    void ProfileLoaded();
    void WrapperActiveStateChanged(bool active);

    bool m_isInitiated = false;         // Init is done
    bool m_isHangarInitiated = false;   // Init has begun
    bool m_callProfileChanged = false;  // the profile has changed while the page was hidden
};
