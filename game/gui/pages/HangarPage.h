#pragma once

#include "engine/objects/Component.h"
#include "game/gui/pages/IActivatable.h"

class StateActiveChangeNotifier;

// Base of the hangar's pages. Everything visible on a page is below its child "Wrapper", and the page itself is always active. Derived
// classes override the protected hooks and needn't check whether the hangar is ready: only Create is called before that.
class HangarPage : public Component, public IActivatable {
public:
    bool assignCameraToAnchors = false;        // to anchors that have none
    Ref<StateActiveChangeNotifier> m_wrapper;  // default: on the child "Wrapper"

    void SetActive(bool on) override;
    bool IsActive() const override;

    void WhenWoken() override;
    void BeforeFirstFrame() override;
    void WhenDestroyed() override;

protected:
    virtual void Create() {}          // the page has woken
    virtual void Init() {}            // the hangar is ready
    virtual void ProfileChanged() {}  // after Init and after each load of the profile; for a hidden page, when it is next shown
    virtual void Show() {}
    virtual void Hide() {}

private:
    // Called when the page is destroyed. Private because it hides Component::Destroy: a page that calls it by mistake doesn't compile.
    virtual void Destroy() {}

    void FindWrapper();
    void AfterHangarInit();
    void ProfileLoaded();
    void WrapperActiveStateChanged(bool active);

    bool m_isInitiated = false;         // Init is done
    bool m_isHangarInitiated = false;   // Init has begun
    bool m_callProfileChanged = false;  // the profile has changed while the page was hidden
};
