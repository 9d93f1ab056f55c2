#include "game/tutorial/battle/ConsumableHint.h"

#include <algorithm>
#include <cmath>

#include "engine/data/SceneClass.h"
#include "engine/device/Preferences.h"
#include "engine/math/Maths.h"
#include "engine/sprites/InterfaceCamera.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/EventInfo.h"
#include "game/foundation/options/GameData.h"
#include "game/hud/controls/BattleConsumableButton.h"
#include "game/hud/controls/Input.h"
#include "game/link/texts/Localizer.h"
#include "game/shop/consumables/ConsumableInfo.h"
#include "game/tutorial/hangar/TutorialPointer.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/consumables/BattleConsumable.h"

SCENE_CLASS(ConsumableHint, Component, buttons, pointer, lblHint, ground)

namespace {
// What the player needs to know to get along. He finds out about the rest by himself.
const char* TextFor(const ConsumableInfo& info) {
    return info.isSuperWeapon ? "lblHintSuperWeapon" : info.IsHealthKit() ? "lblHintRepair" : nullptr;
}

bool IsKnown(const ConsumableInfo& info) {
    return !TextFor(info) || Preferences::GetInt(TextFor(info)) != 0;
}

bool IsNeededKit(const BattleConsumableButton&, const BattleConsumable& consumable) {
    const auto me = BattleController::MyVehicle();
    return consumable.consumableInfo->IsHealthKit() && consumable.CanBeUsed(me) && me->Armor() * 2 < me->MaxArmor();
}

bool IsUntriedWeapon(const BattleConsumableButton&, const BattleConsumable& consumable) {
    const ConsumableInfo& info = *consumable.consumableInfo;
    return info.isSuperWeapon && !IsKnown(info) && consumable.CanBeUsed(BattleController::MyVehicle());
}

// A super weapon that is pressed without an enemy in the sight does nothing, and looks broken.
bool IsRefused(const BattleConsumableButton& button, const BattleConsumable& consumable) {
    return consumable.consumableInfo->isSuperWeapon && consumable.ReadyForUse() && Bravik::Input::GetButtonDown(button.InputMapName()) &&
           !consumable.CanBeUsed(BattleController::MyVehicle());
}
}

void ConsumableHint::WhenWoken() {
    Dispatcher::Subscribe(EventId::ConsumableUsed, {this, &ConsumableHint::OnConsumableUsed});
}

void ConsumableHint::OnConsumableUsed(EventId, EventInfo* info) {
    const auto* used = info->As<EventInfo_II>();  // by whom, which
    if (!used || used->int1 != BattleController::MyPlayerId()) return;
    if (Now::time < refusedUntil) shownUntil = 0;  // he has followed the advice
    if (const auto consumable = ConsumableInfo::GetInfo(used->int2); consumable && !IsKnown(*consumable))
        Preferences::SetInt(TextFor(*consumable), 1);
}

void ConsumableHint::EachFrame() {
    // 1. Who is destroyed can use nothing, though his vehicle may still be falling.
    const auto me = BattleController::MyVehicle();
    if (!me || !me->IsAvailable() || me->Armor() <= 0) {
        shownUntil = 0;
        return Show(nullptr, "");
    }

    // 2. What is pointed at stays so for a moment, though the enemy may leave the sight.
    constexpr double longEnoughToRead = 2;
    if (const auto refused = Find(&IsRefused)) {
        shownUntil = refusedUntil = Now::time + longEnoughToRead;
        return Show(refused, "lblLessonSuperWeapon");
    }
    if (Now::time < shownUntil) return;

    // 3. With little armour left the repair comes first, also for who knows it. After some hints a weapon isn't wanted now.
    constexpr int mostHints = 5;
    constexpr double rest = 60;
    const auto kit = Find(&IsNeededKit), weapon = Now::time < weaponRestsUntil ? nullptr : Find(&IsUntriedWeapon);
    const auto hinted = !kit ? weapon : weapon || !IsKnown(*kit->Consumable()->consumableInfo) ? kit : nullptr;
    if (!hinted) return Show(nullptr, "");
    shownUntil = Now::time + longEnoughToRead;
    Show(hinted, TextFor(*hinted->Consumable()->consumableInfo));
    if (!weapon || ++weaponHints < mostHints) return;
    weaponHints = 0;
    weaponRestsUntil = shownUntil + rest;
}

Ref<BattleConsumableButton> ConsumableHint::Find(bool (*fits)(const BattleConsumableButton&, const BattleConsumable&)) const {
    for (const auto& button : buttons)
        if (const auto& consumable = button->Consumable(); button->object.Shown() && consumable && fits(*button, *consumable))
            return button;
    return {};
}

void ConsumableHint::Show(const Ref<BattleConsumableButton>& button, const std::string& textKey) {
    pointer->object.Active(bool(button));
    lblHint->object.Active(bool(button));
    if (!button) return;

    // 1. The arrow, on a side that is free.
    constexpr float away = 170;
    const auto key = button->object.Child("lblKey")->Get<TextMesh>();  // empty where it is touched
    const Vec3 side = FreeSide(*button, key->text->empty()), arrow = button->object.Position() + side * away;
    pointer->target = &button->object;
    pointer->object.Position(arrow);
    pointer->object.Rotation(Quat::Euler(0, 0, std::atan2(-side.x, side.y) * Degrees));

    // 2. The text beside it: on its left, unless the button or the edge of the screen is there.
    constexpr float margin = 16, besideArrow = 72;
    const std::string text = Localizer::GetText(textKey);
    lblHint->text = key->text->empty() ? text : Localizer::GetText("lblWithValue", {*key->text, text});
    const auto screen = GameData::CurSceneGuiCamera();
    const Rect area = lblHint->Area();
    ground->dimensions = area.Size() + Vec2{margin, margin} * 2;
    const float left = screen ? screen->ViewportToWorld({}).x + margin * 2 : -INFINITY;
    const bool fits = side.x <= 0 && arrow.x - besideArrow - area.width >= left;
    lblHint->object.Position({fits ? arrow.x - besideArrow : arrow.x + besideArrow + area.width, arrow.y, arrow.z});
}

// Above it, where there are keys. Buttons for fingers stand round his thumb, each with another one above it.
Vec3 ConsumableHint::FreeSide(const BattleConsumableButton& button, bool isTouched) const {
    constexpr float reach = 120, room = 80;  // of the arrow
    constexpr Vec3 above = Vec3::Up, right = Vec3::Right;
    const auto screen = GameData::CurSceneGuiCamera();
    if (!isTouched || !screen) return above;
    const float leftEdge = screen->ViewportToWorld({}).x, rightEdge = screen->ViewportToWorld({1, 1, 0}).x;
    for (const Vec3 side : {-right, right, above, -above}) {
        const Vec3 place = button.object.Position() + side * reach;
        const bool isTaken = std::ranges::any_of(buttons, [&](const auto& other) {
            return other != &button && other->object.Shown() && Distance(other->object.Position(), place) < room;
        });
        if (!isTaken && place.x > leftEdge + room / 2 && place.x < rightEdge - room / 2) return side;
    }
    return above;
}
