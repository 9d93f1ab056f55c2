/*
 * Lets the player step through a row of panels with two buttons or by swiping. `m_showPanels`
 * lists the indices in `panels` of those that aren't hidden, and `m_currentPanel` is a position in
 * that list, not an index in `panels`. Each change runs BeforePanelChange, then sets the position,
 * then runs AfterPanelChanged, which updates boxes, labels and buttons and raises OnPanelChanged.
 * Switches can also hide each other's advanced panels, so a change here may alter another switch.
 */
#include "game/gui/pages/PanelSwitch.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/sound/AudioClip.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/LayoutBox.h"
#include "engine/widgets/ScrollableArea.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/link/texts/LabelLocalizationAgent.h"
#include "game/sound/AudioDispatcher.h"

SCENE_RECORD(PanelSwitch::PanelOpts, key, plainLabel, localeLabelKey, secondLabel, hideOnOpen, hideAdvancedPanelsOnOpen, isHided)
SCENE_RECORD(PanelSwitch::AdvancedPanelOpts, panel, label)
SCENE_RECORD(PanelSwitch::PanelButton, button, sprite, useColorsForStateControl, colorEnabled, colorDisabled, activatedScript)
SCENE_CLASS(PanelSwitch, Component, buttonNext, buttonPrevious, panelLabel, clickSound, initialPanelIndex, panels, advancedPanel,
            areaForSwipeControl, inverseSwipe)

void PanelSwitch::PanelButton::SetEnabled(bool on) {
    // With colours the button stays visible even when disabled; MoveBy's range check then keeps
    // the position from leaving the row.
    if (useColorsForStateControl) {
        button->object.Active(true);
        if (!sprite) sprite = button->object.Get<BaseSprite>();
        sprite->colour = on ? colorEnabled : colorDisabled;
    } else if (activatedScript) {
        activatedScript->Activated(on);
    } else {
        button->object.Active(on);
    }
}

void PanelSwitch::PanelsInit() {
    // Other methods may need the list before WhenWoken has run, so each of them calls this, and
    // only the first call has an effect.
    if (std::exchange(m_isPanelsInit, true)) return;
    for (int i = 0; i < int(panels.size()); ++i) {
        if (panels[i].isHided) continue;
        // Read before push_back, so it is the position that this panel is about to get. With four
        // panels, of which 1 is hidden, and initial index 2, the list becomes 0, 2, 3 and the
        // position 1.
        if (i == initialPanelIndex) m_currentPanel = Shown();
        m_showPanels.push_back(i);
    }
}

void PanelSwitch::WhenWoken() {
    PanelsInit();
    buttonNext.button->OnClick += {this, &PanelSwitch::ButtonNextClicked};
    buttonPrevious.button->OnClick += {this, &PanelSwitch::ButtonPreviousClicked};
    if (areaForSwipeControl) {
        areaForSwipeControl->OnScroll += {this, &PanelSwitch::OnAreaScrolled};
        if (const auto& background = areaForSwipeControl->backgroundItem) {
            background->OnDown += {this, &PanelSwitch::OnDown};
            background->OnUp += {this, &PanelSwitch::OnUp};
        }
        if (const auto layout = object.Get<LayoutBox>()) layout->OnReshape += {this, &PanelSwitch::OnReshaped};
    }
    panelLabel->Parameter("");  // until SetSecondLabelForKey sets one
}

const PanelSwitch::PanelOpts& PanelSwitch::CurrentPanel() {
    // Stands in when no panel is left, so that callers always get a valid reference.
    static const PanelOpts none;
    PanelsInit();
    return m_showPanels.empty() ? none : panels[m_showPanels[m_currentPanel]];
}

PanelSwitch::PanelOpts* PanelSwitch::Find(const std::string& key) {
    const auto found = std::ranges::find(panels, key, &PanelOpts::key);
    return found == panels.end() ? nullptr : &*found;
}

// Stops at both ends; it doesn't wrap around.
void PanelSwitch::MoveBy(int step) {
    const int next = m_currentPanel + step;
    if (next >= 0 && next < Shown()) MoveTo(next);
}

void PanelSwitch::MoveTo(int position) {
    // Must run while `m_currentPanel` still names the old panel, whose hidden boxes it restores.
    BeforePanelChange(true);
    m_currentPanel = position;
    AfterPanelChanged();
}

// Unknown and hidden keys are ignored. The current panel's key still runs the whole change, with
// its sound and event.
void PanelSwitch::switchTo(const std::string& key) {
    PanelsInit();
    const auto found = std::ranges::find(m_showPanels, key, [this](int panel) { return panels[panel].key; });
    if (found != m_showPanels.end()) MoveTo(int(found - m_showPanels.begin()));
}

void PanelSwitch::hide(const std::string& key) {
    PanelsInit();
    PanelOpts* panel = Find(key);
    if (!panel || panel->isHided) return;
    panel->isHided = true;

    // A panel that wasn't marked as hidden is in the list, so the search succeeds.
    const int place = int(std::ranges::find(m_showPanels, int(panel - panels.data())) - m_showPanels.begin());
    const bool wasCurrent = place == m_currentPanel;
    if (wasCurrent) BeforePanelChange(false);
    // With three panels and the last one current at 2, hiding the first moves the position to 1,
    // which is the same panel. Hiding the last itself also gives 1, now the previous panel. Hiding
    // the middle one while it is current keeps 1, now the next panel.
    m_showPanels.erase(m_showPanels.begin() + place);

    // If another panel was hidden, the current one stays current. If the current one was hidden, the next one takes its place, or the
    // previous one if there is no next.
    if (place < m_currentPanel || m_currentPanel == Shown()) m_currentPanel = std::max(0, m_currentPanel - 1);
    // When another panel was hidden, only the ends of the row may have changed, so the buttons are
    // enough.
    if (wasCurrent && !m_showPanels.empty())
        AfterPanelChanged();
    else
        ShowButtons();
}

// Shows again what the current panel has hidden, unless another box hides it, too.
void PanelSwitch::BeforePanelChange(bool doPlaySound) {
    const PanelOpts& closed = CurrentPanel();
    for (const auto& one : closed.hideOnOpen)
        if (one && !(isAdvancedPanelHided && one == advancedPanel.panel)) one->Active(true);

    for (const auto& other : closed.hideAdvancedPanelsOnOpen) {
        if (!other) continue;
        other->isAdvancedPanelHided = false;
        // The other switch's own current panel may hide the same box, which then has to stay
        // hidden.
        const auto& hiddenThere = other->CurrentPanel().hideOnOpen;
        if (std::ranges::find(hiddenThere, other->advancedPanel.panel) != hiddenThere.end()) continue;
        other->advancedPanel.panel->Active(true);
        // A switch shows either its advanced panel or its plain label; AfterPanelChanged does the
        // reverse of this.
        other->panelLabel->object.Active(false);
    }
    if (doPlaySound) AudioDispatcher::PlayClip(clickSound);
}

void PanelSwitch::AfterPanelChanged() {
    const PanelOpts& opened = CurrentPanel();
    if (panelLabel->key != opened.localeLabelKey) ShowLabels();

    for (const auto& one : opened.hideOnOpen)
        if (one) one->Active(false);
    for (const auto& other : opened.hideAdvancedPanelsOnOpen) {
        if (!other) continue;
        other->advancedPanel.panel->Active(false);
        other->panelLabel->object.Active(true);
        other->isAdvancedPanelHided = true;
    }

    ShowButtons();
    // Comes after the loops above, because `hideOnOpen` may just have hidden this switch's own
    // advanced panel.
    panelLabel->object.Active(!advancedPanel.panel || !advancedPanel.panel->Active());
    // Listeners get the position among the shown panels, so they should use the key to identify a
    // panel.
    OnPanelChanged(m_currentPanel, opened.key);
}

void PanelSwitch::ShowButtons() {
    buttonNext.SetEnabled(m_currentPanel < Shown() - 1);
    buttonPrevious.SetEnabled(m_currentPanel > 0);
}

// The key and parameter are set before LocalizeLabel. A plain label is written last, over the
// localised text, and only if there is no second label.
void PanelSwitch::ShowLabels() {
    const PanelOpts& opened = CurrentPanel();
    for (const auto& label : {panelLabel, advancedPanel.label}) {
        if (!label) continue;
        label->key = opened.localeLabelKey;
        if (!opened.secondLabel.empty()) label->Parameter(opened.secondLabel);
        label->LocalizeLabel();
    }
    if (opened.secondLabel.empty() && !opened.plainLabel.empty()) ShowPlainLabel(opened.plainLabel);
}

void PanelSwitch::ShowPlainLabel(const std::string& label) {
    if (const auto text = panelLabel->object.Get<TextMesh>()) text->text = label;
}

void PanelSwitch::SetLabelForKey(const std::string& key, const std::string& label) {
    PanelOpts* panel = Find(key);
    if (!panel) return;
    panel->plainLabel = label;
    // Compares addresses, as CurrentPanel returns a reference into `panels`. For other panels the
    // text is only stored.
    if (panel != &CurrentPanel()) return;
    ShowPlainLabel(label);
    if (advancedPanel.panel) advancedPanel.label->Parameter(label);
}

void PanelSwitch::SetSecondLabelForKey(const std::string& key, const std::string& label) {
    PanelOpts* panel = Find(key);
    if (!panel) return;
    panel->secondLabel = label;
    if (panel != &CurrentPanel()) return;
    panelLabel->Parameter(label);
    if (advancedPanel.panel) advancedPanel.label->Parameter(label);
}

// The area's content is only one unit longer than its window, so any swipe scrolls to one of its ends. Which end that is shows the
// direction.
void PanelSwitch::OnUp() {
    // Clears the flag as it reads it, so a release without a swipe doesn't move anything.
    if (!std::exchange(m_wasSwipe, false)) return;
    // Normally an area that ends at 1 goes back and one that ends at 0 goes forward;
    // `inverseSwipe` swaps them.
    const bool back = areaForSwipeControl->Value() == (inverseSwipe ? 0.f : 1.f);
    MoveBy(back ? -1 : 1);
}

// Runs on each reshape of the layout, since the visible length may have changed with it.
void PanelSwitch::OnReshaped() {
    areaForSwipeControl->ContentLength(areaForSwipeControl->VisibleLength() + 1);  // content that fits can't be dragged
}
