#include "game/hangar/settings/KeyRemapItem.h"

#include "engine/data/SceneClass.h"
#include "engine/input/BackKey.h"
#include "engine/input/RawInput.h"
#include "game/gui/pages/IActivated.h"
#include "game/gui/pages/ParamDict.h"
#include "game/gui/tweens/Tweens.h"
#include "game/hangar/settings/UserRemapKeyboard.h"
#include "game/hud/controls/KeyHint.h"
#include "game/link/texts/Localizer.h"

SCENE_CLASS(KeyRemapItem, Component, sizeBg, actionName, lblGeneralText, lblAlternativeText, tweener, commonActivator, itemsActivators,
            OnClickGeneralButton, OnClickAlternativeButton)

using ButtonType = KeyRemapItem::Data::ButtonType;

std::string KeyRemapItem::Data::Name() const {
    std::string name = InputAction.NameTowards(AxisContribution);
    std::erase(name, ' ');
    return name;
}

const ActionElementMap* KeyRemapItem::Data::GetButtonActionElementMap(ButtonType type) const {
    const auto index = size_t(type);
    return index < ActionElementMaps.size() ? &ActionElementMaps[index] : nullptr;
}

void KeyRemapItem::Initialize(const std::vector<std::any>& parameters) {
    data = std::any_cast<Data>(parameters.at(0));
    parentPanel = std::any_cast<const ParamDict&>(parameters.at(1)).Value<Ref<UserRemapKeyboard>>("parentPanel");
    object.name = data.Name();
    UpdateElements();
}

void KeyRemapItem::UpdateElements() {
    actionName->text = Localizer::ContainsKey(data.LocKey()) ? Localizer::GetText(data.LocKey()) : data.Name();
    lblGeneralText->text = KeyText(ButtonType::General);
    lblAlternativeText->text = KeyText(ButtonType::Alternative);

    if (commonActivator) commonActivator->Activated(IsRemapInProcess());
    for (size_t i = 0; i < itemsActivators.size(); ++i) itemsActivators[i]->Activated(IsRemapInProcess() && i == size_t(remapBtnType));

    // Only the text blinks: a hidden button would lose the finger and miss clicks.
    tweener->Stop();
    if (!IsRemapInProcess()) return;
    tweener->objectsToAnimate = {&remapUiitem->object.GetFirstBelow<TextMesh>(HiddenToo)->object};
    tweener->Play();
}

std::string KeyRemapItem::KeyText(ButtonType type) const {
    if (IsRemapInProcess() && type == remapBtnType) return "_";
    const ActionElementMap* bound = data.GetButtonActionElementMap(type);
    return bound && bound->key != Key::None ? KeyHint::Caption(bound->key) : Localizer::GetText("lblEmpty");
}

void KeyRemapItem::WaitForKey(const Ref<ClickableItem>& button, ButtonType type) {
    if (parentPanel->IsAnyItemRemapInProcess()) return;
    clickTime = Now::realTime;
    remapUiitem = button;
    remapBtnType = type;
    backKey.emplace();
    BackKey::Claim({&*backKey, [this] { StopWaiting(); }});
    UpdateElements();
}

void KeyRemapItem::StopWaiting() {
    backKey.reset();
    UpdateElements();
}

void KeyRemapItem::EachFrame() {
    if (!IsRemapInProcess()) return;
    const std::vector<Key> keys = RawInput::HeldKeys();
    const bool late = Now::realTime - clickTime >= ASSIGMENT_TIMEOUT;
    if (!late && keys.empty()) return;

    StopWaiting();
    if (!late) parentPanel->Remap(data, remapBtnType, keys.front());
}
