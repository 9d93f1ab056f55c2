#include "game/hud/controls/BattleConsumableButton.h"

#include "engine/data/SceneClass.h"
#include "engine/input/InputMap.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "game/battle/course/BattleController.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/gui/controls/Input.h"
#include "game/gui/labels/ProgressBar.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/consumables/BattleConsumable.h"
#include "game/vehicles/consumables/ConsumableInfo.h"

SCENE_CLASS(BattleConsumableButton, Component, countWrapper, lblCount, sprite, activatedScript, uiitem, bar)

void BattleConsumableButton::Init(int consumableId, int index) {
    data = consumableId < 0 ? nullptr : BattleController::MyVehicle()->GetConsumable(consumableId);
    id = data ? consumableId : -1;
    sprite->object.Active(!IsEmpty());
    if (IsEmpty()) return State(ButtonState::Disabled);

    touchController = Bravik::Input::TouchController();
    inputMapName = data->consumableInfo->isSuperWeapon ? "Use Super Weapon" : "Use Consumable " + std::to_string(index + 1);
    sprite->picture = data->consumableInfo->icon;
    ShowCount();
    bar->Percentage(data->ReloadProgress());
    State(data->Amount() > 0 ? ActualState() : ButtonState::Disabled);
}

BattleConsumableButton::ButtonState BattleConsumableButton::ActualState() const {
    return data && !data->ReadyForUse() ? ButtonState::Reloading : ButtonState::Active;
}

void BattleConsumableButton::State(ButtonState value) {
    state = value;
    activatedScript->Activated(state == ButtonState::Active);
    bar->object.Active(state != ButtonState::Disabled);
    if (countWrapper) countWrapper->Active(state != ButtonState::Disabled);
    if (state != ButtonState::Active && isPressed) Press(false);
}

void BattleConsumableButton::ShowCount() {
    if (lblCount) lblCount->text = std::to_string(data->Amount());
}

void BattleConsumableButton::EachFrame() {
    if (!data || state == ButtonState::Disabled) return;
    if (ActualState() != state) {
        if (data->Amount() <= 0) return State(ButtonState::Disabled);
        ShowCount();
        State(ActualState());
        if (state == ButtonState::Active) bar->Percentage(0);  // empty, because the bar only shows the reloading
    }
    if (state == ButtonState::Reloading) bar->Percentage(data->ReloadProgress());
    if (state == ButtonState::Active) ShowWhetherUseful();
}

// A consumable that is ready but would do nothing, because there is no target or nothing to repair, has no ring around its button.
void BattleConsumableButton::ShowWhetherUseful() {
    const auto vehicle = BattleController::MyVehicle();
    activatedScript->activatedGO->Active(vehicle && data->CanBeUsed(vehicle));
}

// ---- Input

void BattleConsumableButton::WhenEnabled() {
    InputMap::InputSourceUpdateEvent += {this, &BattleConsumableButton::InputMap_InputSourceUpdateEvent};
}

void BattleConsumableButton::WhenDisabled() {
    InputMap::InputSourceUpdateEvent -= {this, &BattleConsumableButton::InputMap_InputSourceUpdateEvent};
    if (isPressed) Press(false);  // nothing else would release it
}

void BattleConsumableButton::InputMap_InputSourceUpdateEvent() {
    if (data && state == ButtonState::Active && uiitem->IsPressed() != isPressed) Press(!isPressed);
}

void BattleConsumableButton::Press(bool pressed) {
    isPressed = pressed;
    if (touchController) touchController->SetButtonValue(inputMapName, pressed);
}
