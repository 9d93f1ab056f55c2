#include "game/spare/PanelBtnsSwitcher.h"

#include "engine/data/SceneClass.h"
#include "engine/spare/InterfaceMask.h"
#include "engine/widgets/BoxCollider2D.h"
#include "game/foundation/tools/DT.h"
#include "game/social/leaderboards/ScoresController.h"
#include "game/spare/UIButton.h"

SCENE_CLASS(PanelBtnsSwitcher, Component, hangarBtnsList, hangarFieldsList)

void PanelBtnsSwitcher::BeforeFirstFrame() {
    for (const auto& button : hangarBtnsList) hangarBtnsDict[button->object.name] = button;
    for (const auto& field : hangarFieldsList) hangarFieldsDict[field->object.name] = field;
}

template <class T>
static Ref<T> Find(const std::unordered_map<std::string, Ref<T>>& all, const std::string& name) {
    const auto found = all.find(name);
    if (found != all.end()) return found->second;
    DT::LogError("The hangar has no \"{0}\" for guided steps", name);
    return {};
}

void PanelBtnsSwitcher::SetActiveBtn(const std::string& name, bool activate) {
    const auto button = Find(Instance->hangarBtnsDict, name);
    if (!button) return;
    button->boxCollider->Enabled(activate);
    button->depthMask->object.Active(activate);
}

void PanelBtnsSwitcher::SetFieldVisibleThruBlackLayer(const std::string& name, bool activate) {
    if (const auto field = Find(Instance->hangarFieldsDict, name)) field->depthmask->object.Active(activate);
}

void PanelBtnsSwitcher::SetActiveAllBtns(bool activate) {
    for (const auto& button : Instance->hangarBtnsList) button->boxCollider->Enabled(activate);
    // The leaderboard's button isn't in the list.
    if (const auto& scores = ScoresController::Instance)
        if (const auto collider = scores->btnToggleArrow->Parent()->Get<BoxCollider2D>()) collider->Enabled(activate);
}

void PanelBtnsSwitcher::SetActiveJustThisBtn(const std::string& name, bool activate) {
    SetActiveAllBtns(!activate);
    SetActiveBtn(name, activate);
}
