#include "game/spare/BaseScreenControl.h"

#include "engine/data/SceneClass.h"
#include "engine/widgets/Widgets.h"
#include "game/foundation/tools/DT.h"

namespace Bravik::ScreenControls {
SCENE_CLASS(BaseScreenControl, Component, uiItem, controlSprite, areaExtendQualifier, colorNormalState, colorDisabledState,
            m_isDebugEnabled, Activate, Deactivate)

void BaseScreenControl::WhenEnabled() {
    if (!m_isInitialized) Init();
    Log("Enabled");
    IsEnabled(true);
}

void BaseScreenControl::WhenDisabled() {
    Log("Disabled");
    IsEnabled(false);
}

void BaseScreenControl::Init() {
    Log("Init");
    if (!uiItem) return DT::LogError("{0}: uiItem is null!", object.name);
    if (!controlSprite) return DT::LogError("{0}: controlSprite is null!", object.name);
    uiItem->OnDown += {this, &BaseScreenControl::OnDown};
    uiItem->OnUp += {this, &BaseScreenControl::OnUp};
    uiItem->OnClick += {this, &BaseScreenControl::OnClick};
    uiItem->OnRelease += {this, &BaseScreenControl::OnRelease};
    CalcArea();
    m_isInitialized = true;
}

void BaseScreenControl::CalcArea() {
    const Box bounds = controlSprite->Bounds();
    const Vec2 halfSize = controlSprite->Area().Point({1, 1});  // its upper right corner, seen from its middle
    const Vec2 margin = halfSize * areaExtendQualifier;         // asked for in interface units, although it is added to pixels
    const Vec2 low = Widgets::ToScreen({bounds.min.x, bounds.min.y}) - margin,
               high = Widgets::ToScreen({bounds.max.x, bounds.max.y}) + margin;
    Area = {low.x, low.y, high.x - low.x, high.y - low.y};
}

void BaseScreenControl::IsEnabled(bool value) {
    if (std::exchange(m_isEnabled, value) != value) OnStateChanged();
}

void BaseScreenControl::IsActive(bool value) {
    if (std::exchange(m_isActive, value) != value && m_isEnabled) OnStateChanged();
}

void BaseScreenControl::Activate() {
    Log("Activate");
    IsActive(true);
}

void BaseScreenControl::Deactivate() {
    Log("Deactivate");
    IsActive(false);
}

void BaseScreenControl::OnStateChanged() {
    Log(Format("On state changed: enabled={0}, active={1}", m_isEnabled, IsActive()));
    if (controlSprite) controlSprite->colour = IsActive() ? colorNormalState : colorDisabledState;
    StateChangedAction(this, IsActive());
}

void BaseScreenControl::Log(const std::string& message) {
    if (m_isDebugEnabled) DT::Log("{0}: {1}", object.name, message);
}
}
