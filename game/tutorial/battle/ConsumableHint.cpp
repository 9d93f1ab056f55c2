#include "game/tutorial/battle/ConsumableHint.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/device/Preferences.h"
#include "engine/sprites/TextMesh.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/EventInfo.h"
#include "game/hud/controls/BattleConsumableButton.h"
#include "game/link/texts/Localizer.h"
#include "game/shop/consumables/ConsumableInfo.h"
#include "game/tutorial/hangar/TutorialPointer.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/consumables/BattleConsumable.h"

SCENE_CLASS(ConsumableHint, Component, buttons, pointer, lblHint)

namespace {
// What the player needs to know to get along. He finds out about the rest by himself.
const char* TextFor(const ConsumableInfo& info) {
    return info.isSuperWeapon ? "lblHintSuperWeapon" : info.IsHealthKit() ? "lblHintRepair" : nullptr;
}

bool IsKnown(const ConsumableInfo& info) {
    return !TextFor(info) || Preferences::GetInt(TextFor(info)) != 0;
}

bool WouldHelp(const BattleConsumable& consumable) {
    constexpr int littleArmour = 2;  // less than a half
    const auto me = BattleController::MyVehicle();
    return consumable.CanBeUsed(me) && (consumable.consumableInfo->isSuperWeapon || me->Armor() * littleArmour < me->MaxArmor());
}
}

void ConsumableHint::WhenWoken() {
    Dispatcher::Subscribe(EventId::ConsumableUsed, {this, &ConsumableHint::OnConsumableUsed});
}

void ConsumableHint::OnConsumableUsed(EventId, EventInfo* info) {
    const auto* used = info->As<EventInfo_II>();  // by whom, which
    if (!used || used->int1 != BattleController::MyPlayerId()) return;
    if (const auto consumable = ConsumableInfo::GetInfo(used->int2); consumable && !IsKnown(*consumable))
        Preferences::SetInt(TextFor(*consumable), 1);
}

// What is pointed at stays so for a moment, though the enemy may leave the sight.
Routine ConsumableHint::Watch() {
    constexpr double longEnoughToRead = 2, often = 0.25;
    for (;;) {
        const auto me = BattleController::MyVehicle();
        const auto needed = std::ranges::find_if(buttons, [&](const auto& button) {
            const auto& consumable = button->Consumable();
            return me && me->IsAvailable() && button->object.Shown() && consumable && !IsKnown(*consumable->consumableInfo) &&
                   WouldHelp(*consumable);
        });
        Show(needed == buttons.end() ? Ref<BattleConsumableButton>() : *needed);
        co_await Seconds(needed == buttons.end() ? often : longEnoughToRead);
    }
}

void ConsumableHint::Show(const Ref<BattleConsumableButton>& button) {
    pointer->object.Active(bool(button));
    lblHint->object.Active(bool(button));
    if (!button) return;
    constexpr Vec3 above{0, 170, 0}, endOfText{64, 204, 0};  // the screen ends beside the last button
    pointer->target = &button->object;
    pointer->object.Position(button->object.Position() + above);
    lblHint->object.Position(button->object.Position() + endOfText);
    const auto key = button->object.Child("lblKey")->Get<TextMesh>();  // empty where it is touched
    const std::string text = Localizer::GetText(TextFor(*button->Consumable()->consumableInfo));
    lblHint->text = key->text->empty() ? text : *key->text + ": " + text;
}
