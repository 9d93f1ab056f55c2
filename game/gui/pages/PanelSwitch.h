#pragma once

#include <string>
#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/Shared.h"

class ActivatedUpDownButton;
class AudioClip;
class BaseSprite;
class ClickableItem;
class LabelLocalizationAgent;
class ScrollableArea;

// Leafs through the panels of one box with buttons and swipes. What the panels show is up to OnPanelChanged.
class PanelSwitch : public Component {
public:
    struct PanelOpts {
        std::string key;
        // The label is the text of `localeLabelKey`, or `plainLabel` as it is, where that is given and `secondLabel` isn't.
        std::string plainLabel, localeLabelKey;                  // two panels in a row need different keys, or the label stays as it is
        std::string secondLabel;                                 // parameter of the text of `localeLabelKey`
        std::vector<Ref<SceneObject>> hideOnOpen;                // while it is open
        std::vector<Ref<PanelSwitch>> hideAdvancedPanelsOnOpen;  // those beside other boxes; no content hides any yet
        bool isHided = false;
    };
    // Something that stands beside a box and belongs to it, such as the button to the week's prizes. While it is shown, its label stands in
    // for `panelLabel`.
    struct AdvancedPanelOpts {
        Ref<SceneObject> panel;
        Ref<LabelLocalizationAgent> label;  // there whenever the panel is
    };
    struct PanelButton {
        Ref<ClickableItem> button;
        Ref<BaseSprite> sprite;  // none: the one on the button's object
        bool useColorsForStateControl = false;
        Colour colorEnabled, colorDisabled{1, 1, 1, 50 / 255.f};
        Ref<ActivatedUpDownButton> activatedScript;

        void SetEnabled(bool on);
    };
    using PanelChangedDelegate = Handler<int, std::string>;  // its place among the panels that aren't hidden, and its key

    PanelButton buttonNext, buttonPrevious;
    Ref<LabelLocalizationAgent> panelLabel;
    Shared<AudioClip> clickSound;
    int initialPanelIndex = 0;
    std::vector<PanelOpts> panels;
    AdvancedPanelOpts advancedPanel;
    bool isAdvancedPanelHided = false;  // by a panel of another box
    Ref<ScrollableArea> areaForSwipeControl;
    bool inverseSwipe = false;  // a finger that moves left or up leads to the next panel; otherwise to the previous one
    PanelChangedDelegate OnPanelChanged;

    const PanelOpts& CurrentPanel();        // an empty one when all are hidden
    void switchTo(const std::string& key);  // also for the first panel, which doesn't open by itself
    void hide(const std::string& key);      // for good
    void SetSecondLabelForKey(const std::string& key, const std::string& label);
    void ButtonNextClicked() { MoveBy(1); }
    void ButtonPreviousClicked() { MoveBy(-1); }

    void WhenWoken() override;

    // Spare: nothing calls these.
    void SetLabelForKey(const std::string& key, const std::string& label);

private:
    void PanelsInit();
    int Shown() const { return static_cast<int>(m_showPanels.size()); }
    PanelOpts* Find(const std::string& key);
    void MoveBy(int step);
    void MoveTo(int position);
    void BeforePanelChange(bool doPlaySound);
    void AfterPanelChanged();
    void ShowButtons();
    void ShowLabels();
    void ShowPlainLabel(const std::string& label);
    void OnAreaScrolled() { m_wasSwipe = true; }
    void OnDown() { m_wasSwipe = false; }
    void OnUp();
    void OnReshaped();

    std::vector<int> m_showPanels;  // those not hidden, as places in `panels`
    int m_currentPanel = 0;         // place in `m_showPanels`
    bool m_isPanelsInit = false, m_wasSwipe = false;
};
