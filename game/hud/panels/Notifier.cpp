#include "game/hud/panels/Notifier.h"

#include "engine/data/SceneClass.h"
#include "game/battle/bonuses/GoldRush.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/tools/MiscToolsLooks.h"
#include "game/gui/tools/MiscToolsScene.h"
#include "game/hud/panels/StatTable.h"
#include "game/link/texts/Localizer.h"
#include "game/options/MiscToolsNumbers.h"
#include "game/sound/AudioDispatcher.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_RECORD(BonusNotify, instance, topText, bottomText, bottomSprite)
SCENE_RECORD(Notifier::BonusData, name, locKey, sprite, spriteScale, objectsToActivate)
SCENE_CLASS(Notifier, Component, bonusNotify, outOfMapNotify, bonusesData)

void Notifier::WhenWoken() {
    Instance = this;
    SetBonusVisible(false);
    // Late, because the sound is played where the vehicle is then: a new leader of the gold rush respawns elsewhere.
    Dispatcher::Subscribe(EventId::ItemTaken, this, &Notifier::OnItemTaken, Dispatcher::LATE_PRIORITY);
    Dispatcher::Subscribe(EventId::KillCounted, this, &Notifier::OnKillCounted);
    Dispatcher::Subscribe(EventId::OnStatTableChangeVisibility, this, &Notifier::OnWindowVisibility);
    Dispatcher::Subscribe(EventId::OnBattleSettingsChangeVisibility, this, &Notifier::OnWindowVisibility);
    Dispatcher::Subscribe(EventId::OutOfMapWarning, this,
                          [this](bool isLeaving) { isLeaving ? ShowOutOfMapNotify() : StopOutOfMapNotify(); });
}

void Notifier::CheckContent() {
    for (const EnumEntry& bonus : EnumEntries(BonusType{})) {
        const auto type = static_cast<BonusType>(bonus.value);
        const bool isPickedUp = type != BonusType::None && type != BonusType::ShellEffect && type != BonusType::Consumable;
        if (isPickedUp && !Find(std::string(bonus.name))) DT::LogError(&object, "It has no words for the bonus {0}", type);
    }
}

const Notifier::BonusData* Notifier::Find(const std::string& name) const {
    const auto found = std::ranges::find(bonusesData.rbegin(), bonusesData.rend(), name, &BonusData::name);
    return found == bonusesData.rend() ? nullptr : &*found;
}

void Notifier::OnItemTaken(const TakenItem& taken) {
    if (taken.takerId != BattleController::MyPlayerId()) return;
    const bool isEffect = taken.type == BonusType::MissileShell;  // its amount of 1 would read as one missile
    ShowBonus(taken.type, taken.type == BonusType::GoldRush ? GoldRush::TotalStake() : isEffect ? 0 : taken.amount);
}

void Notifier::OnKillCounted(int victimId) {
    ShowBonus("Kill", /*amount=*/0, {BattleController::Vehicle(victimId)->data->playerName});
}

void Notifier::ShowBonus(BonusType type, int amount) {
    ShowFromTable(ToString(type), amount, {}, BattleController::BonusGetSound());
}

void Notifier::ShowBonus(const std::string& name, int amount, const std::vector<std::string>& parameters) {
    ShowFromTable(name, amount, parameters, {});
}

void Notifier::ShowFromTable(const std::string& name, int amount, const std::vector<std::string>& parameters,
                             const Shared<AudioClip>& sound) {
    if (!Instance) return;
    const BonusData* data = Instance->Find(name);
    if (!data) return DT::LogError("Cant show Notifier for bonus " + name);
    ShowBonus(name, data->sprite, Localizer::GetText(data->locKey, parameters), amount, sound);
}

void Notifier::ShowBonus(const std::string& name, const std::string& sprite, const std::string& line, int amount,
                         const Shared<AudioClip>& sound) {
    if (!Instance || !Instance->Find(name)) return;
    if (const auto vehicle = BattleController::MyVehicle(); vehicle && sound)
        AudioDispatcher::PlayClipAtPosition(sound, vehicle->object.Position());
    if (StatTable::OnScreen()) return;  // the settings window closes for a notice, the table doesn't

    Notifier& self = *Instance;
    self.disappearRoutine.Stop();
    self.bonusNotify.SetDescription(line);
    self.bonusNotify.SetSprite(sprite);
    self.bonusNotify.SetCount(amount > 0 ? MiscTools::GetCultureSpecificFormatOfNumber(amount) : "");
    self.SetBonusVisible(true);
    self.disappearRoutine = self.Run(self.Disappear());
}

Routine Notifier::Disappear() {
    co_await Seconds(2);
    SetBonusVisible(false);
}

void Notifier::SetBonusVisible(bool visible) {
    bonusNotify.instance->Active(visible);
    if (!visible)
        for (const BonusData& data : bonusesData) MiscTools::SetObjectsActivity(data.objectsToActivate, false);
    Dispatcher::Send(EventId::OnNotifierChangeVisibility, EventInfo_B(visible));
}

void Notifier::OnWindowVisibility(bool isShown) {
    if (isShown) SetBonusVisible(false);
}

void Notifier::ShowOutOfMapNotify() {
    outOfMapNotify->object.Active(true);
    if (!outOfMapRoutine.Running()) outOfMapRoutine = Run(MiscTools::FadingRoutine(outOfMapNotify, /*interval=*/2, /*minValue=*/0));
}

void Notifier::StopOutOfMapNotify() {
    outOfMapNotify->object.Active(false);
    outOfMapRoutine.Stop();
}
