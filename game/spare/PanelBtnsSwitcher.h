#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/objects/Component.h"

class UIButton;
class UIField;

// Spare: for guided steps. Lets the player press only some of the hangar's buttons, and lifts fields above the dark overlay.
class PanelBtnsSwitcher : public Component {
public:
    static inline Ref<PanelBtnsSwitcher> Instance;

    std::vector<Ref<UIButton>> hangarBtnsList;  // their objects need unique names
    std::vector<Ref<UIField>> hangarFieldsList;

    static void SetActiveBtn(const std::string& name, bool activate);
    static void SetFieldVisibleThruBlackLayer(const std::string& name, bool activate);
    static void SetActiveAllBtns(bool activate);
    static void SetActiveJustThisBtn(const std::string& name, bool activate);  // false: all except this one

    void WhenWoken() override { Instance = this; }
    void BeforeFirstFrame() override;

private:
    std::unordered_map<std::string, Ref<UIButton>> hangarBtnsDict;
    std::unordered_map<std::string, Ref<UIField>> hangarFieldsDict;
};
