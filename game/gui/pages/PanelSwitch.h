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

// Lets the player switch between the panels of a box, by its two buttons or by swiping. The handler OnPanelChanged fills in what a panel
// shows.
class PanelSwitch : public Component {
public:
    struct PanelOpts {
        std::string key;
        // The label is the text of `localeLabelKey`, or just `plainLabel` if that is set and `secondLabel` isn't.
        std::string plainLabel, localeLabelKey;                  // neighbours need different keys, otherwise the label isn't updated
        std::string secondLabel;                                 // parameter for the text of `localeLabelKey`
        std::vector<Ref<SceneObject>> hideOnOpen;                // hidden while this panel is open
        std::vector<Ref<PanelSwitch>> hideAdvancedPanelsOnOpen;  // their advanced panels are hidden, too; no content uses this
        bool isHided = false;
    };
    // An extra element that belongs to a box, such as the button for the week's prizes. While visible, its label replaces `panelLabel`.
    struct AdvancedPanelOpts {
        Ref<SceneObject> panel;
        Ref<LabelLocalizationAgent> label;  // set whenever `panel` is
    };
    struct PanelButton {
        Ref<ClickableItem> button;
        Ref<BaseSprite> sprite;  // null: the sprite on the button's object
        bool useColorsForStateControl = false;
        Colour colorEnabled, colorDisabled{1, 1, 1, 50 / 255.f};
        Ref<ActivatedUpDownButton> activatedScript;

        void SetEnabled(bool on);
    };
    using PanelChangedDelegate = Handler<int, std::string>;  // its index among the panels that aren't hidden, and its key

    PanelButton buttonNext, buttonPrevious;
    Ref<LabelLocalizationAgent> panelLabel;
    Shared<AudioClip> clickSound;
    int initialPanelIndex = 0;
    std::vector<PanelOpts> panels;
    AdvancedPanelOpts advancedPanel;
    bool isAdvancedPanelHided = false;        // hidden by a panel of another box
    Ref<ScrollableArea> areaForSwipeControl;  // optional, and no content sets it yet: all boxes have only the buttons
    bool inverseSwipe = false;                // swiping left or up leads to the next panel, not to the previous one
    PanelChangedDelegate OnPanelChanged;

    const PanelOpts& CurrentPanel();        // an empty one if all are hidden
    void switchTo(const std::string& key);  // needed for the first panel, too, which doesn't open by itself
    void hide(const std::string& key);      // permanently
    void SetSecondLabelForKey(const std::string& key, const std::string& label);
    void ButtonNextClicked() { MoveBy(1); }
    void ButtonPreviousClicked() { MoveBy(-1); }

    void WhenWoken() override;

    // Spare: nothing calls these.
    void SetLabelForKey(const std::string& key, const std::string& label);

private:
    void PanelsInit();
    int Shown() const { return int(m_showPanels.size()); }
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

    std::vector<int> m_showPanels;  // indices into `panels` of those that aren't hidden
    int m_currentPanel = 0;         // index into `m_showPanels`
    bool m_isPanelsInit = false, m_wasSwipe = false;
};
