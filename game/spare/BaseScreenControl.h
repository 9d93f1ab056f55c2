#pragma once

#include <string>
#include <vector>

#include "engine/sprites/BaseSprite.h"
#include "engine/widgets/ClickableItem.h"

namespace Bravik::ScreenControls {
// Spare: an on-screen button for a ScreenController. It works while it is shown and not deactivated, and its colour shows whether it does.
class BaseScreenControl : public Component {
public:
    Event<Ref<BaseScreenControl>, bool> StateChangedAction;  // with IsActive

    Ref<ClickableItem> uiItem;
    Ref<BaseSprite> controlSprite;
    float areaExtendQualifier = 0.07f;  // Area is larger by this fraction of its half size
    Colour colorNormalState, colorDisabledState;
    bool m_isDebugEnabled = true;  // logs what happens to the button

    Rect Area;  // in screen pixels

    bool IsEnabled() const { return m_isEnabled; }
    void IsEnabled(bool value);
    bool IsActive() const { return m_isActive && m_isEnabled; }
    void IsActive(bool value);  // while it is hidden, this applies once it is shown again
    bool IsPressed() const { return uiItem && uiItem->IsPressed(); }
    void Activate();
    void Deactivate();

    void WhenEnabled() override;
    void WhenDisabled() override;
    void WhenDestroyed() override { Log("Destroyed"); }

protected:
    virtual void Init();
    virtual void OnStateChanged();
    virtual void OnDown() { Log("OnDown"); }
    virtual void OnUp() { Log("OnUp"); }
    virtual void OnClick() { Log("OnClick"); }
    virtual void OnRelease() { Log("OnRelease"); }
    virtual void Log(const std::string& message);

private:
    void CalcArea();

    bool m_isInitialized = false, m_isEnabled = false, m_isActive = true;
};
}
