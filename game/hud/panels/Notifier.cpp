#include "game/hud/panels/Notifier.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/Format.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/hud/panels/StatTable.h"
#include "game/link/texts/Localizer.h"

SCENE_RECORD(Notifier::BonusData, name, locKey, sprite, spriteScale, objectsToActivate)
SCENE_CLASS(Notifier, Component, topText)

void Notifier::WhenWoken() {
    Instance = this;
    SetBonusVisible(false);
    Dispatcher::Subscribe(EventId::OnStatTableChangeVisibility, {this, &Notifier::OnWindowVisibility});
    Dispatcher::Subscribe(EventId::OnBattleSettingsChangeVisibility, {this, &Notifier::OnWindowVisibility});
}

void Notifier::ShowBonus(BonusType type, int amount) {
    ShowBonus(ToString(type), amount);
}

void Notifier::ShowBonus(const std::string& name, int amount, const std::vector<std::string>& parameters) {
    if (!Instance || StatTable::OnScreen()) return;
    const std::string line = Localizer::GetText("notify" + name, parameters);
    Instance->topText->text = amount > 0 ? line + " +" + MiscTools::GetCultureSpecificFormatOfNumber(amount) : line;
    Instance->disappearRoutine.Stop();
    Instance->SetBonusVisible(true);
    Instance->disappearRoutine = Instance->Run(Instance->Disappear());
}

Routine Notifier::Disappear() {
    co_await Seconds(2);
    SetBonusVisible(false);
}

void Notifier::SetBonusVisible(bool visible) {
    topText->object.Active(visible);
    Dispatcher::Send(EventId::OnNotifierChangeVisibility, EventInfo_B(visible));
}

void Notifier::OnWindowVisibility(EventId, EventInfo* info) {
    if (const auto* shown = info->As<EventInfo_B>(); shown && shown->bool1) SetBonusVisible(false);
}
