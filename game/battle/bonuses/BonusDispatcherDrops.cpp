// What a destroyed vehicle leaves behind.

#include <cmath>

#include "game/battle/bonuses/BonusAmounts.h"
#include "game/battle/bonuses/BonusDispatcher.h"
#include "game/battle/bonuses/GoldRush.h"
#include "game/battle/connection/MatchMaker.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/report/KillLog.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/VehicleInfo.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/options/Edition.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/peers/Peer.h"
#include "game/vehicles/base/CloneStates.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/flying/FlightController.h"

using Matchmaking::MatchMaker::IsOfLevel;

namespace {
constexpr int highestGroupDelta = 5;  // between victim and attacker: such a victim is worth most

struct Drop {
    const char* templateName = nullptr;  // none: nothing is dropped
    int amount = 0;
};

// The victim's armour, divided by the options' value for the difference between the two vehicles' groups. `instant` means for the kill
// itself, not for the bonus left behind.
int Worth(BonusDispatcher::Vehicle victim, int tankGroupDelta, BonusType type, bool instant, float factor = 1) {
    const float divider = GameData::BonusAmountsData.GetDividerValue(tankGroupDelta, type, victim->IsBot(), instant);
    return int(std::nearbyint(factor * float(victim->MaxArmor()) / std::max(divider, 1.f)));
}

// Gold gets rarer with the square of the attacker's level.
Drop DrawDrop(BonusDispatcher::Vehicle victim, BonusDispatcher::Vehicle attacker) {
    const BonusChances& chances = GameData::BonusChancesData;
    const int level = std::clamp(attacker->data->playerLevel, 0, 1000);  // the attacker's device sends it, and its square must not overflow
    const int goldChance = std::min(std::max(chances.goldChance - level * level, chances.goldChanceMin), chances.goldChance);
    const std::array weights{goldChance, chances.silverChance, chances.experienceChance};
    if (std::ranges::max(weights) <= 0) return {};  // otherwise GetRandomIndex returns 0, which is gold
    switch (MiscTools::GetRandomIndex(weights)) {
        case 0:
            return {"Bonus_Gold", 1};
        case 1:
            return {"Bonus_Silver", BonusDispatcher::SilverBonusAmount(victim, victim->VehicleGroup() - attacker->VehicleGroup())};
        default:
            const int experience = BonusDispatcher::ExperienceBonusAmount(victim, attacker, /*instant=*/false);
            return experience > 0 ? Drop{"Bonus_Experience", experience} : Drop{};
    }
}

// The pot of the gold rush is gold that players paid to prolong their battle. Its leader drops it.
Drop DropThePot() {
    const int pot = GoldRush::TotalStake();
    GoldRush::Leader(0);
    Realtime().SetRoomProperties({{RoomKey::goldLeader, 0}});
    return {"Bonus_GoldRush", pot};
}
}

void BonusDispatcher::OnTankKilled(const Kill& kill) {
    if (GameData::IsGame(helicopters)) return;  // a helicopter drops its bonus where it has crashed
    const auto victim = BattleController::Vehicle(kill.victimId), attacker = BattleController::Vehicle(kill.attackerId);
    if (victim && victim != attacker) GenerateKillBonus(victim, attacker);
}

void BonusDispatcher::OnHelicopterKilled(const HelicopterKill& kill) {
    const auto victim = BattleController::Vehicle(kill.victimId), attacker = BattleController::Vehicle(kill.attackerId);
    if (victim) GenerateKillBonus(victim, attacker, kill.place);  // here a vehicle that brought itself down leaves a bonus, too
}

// The master draws the bonus. The other devices only remember that this vehicle may leave one. They do so even without an attacker, because
// the attacker may have left before they hear of the kill.
void BonusDispatcher::GenerateKillBonus(Vehicle victim, Vehicle attacker, Vec3 position) {
    if (!Realtime().CurrentRoom() || ProfileInfo::IsBattleTutorial()) return;  // nothing found in the tutorial is kept
    if (!victim) return DT::LogError("GenerateKillBonus(): no victim specified!");
    if (!Realtime().IsMaster()) return Peers::Credit::Leave(*victim, position == Vec3{} ? Peers::PlaceOf(*victim) : position);

    const int victimId = victim->data->playerId;
    const Drop drop = victimId == GoldRush::Leader() ? DropThePot() : attacker ? DrawDrop(victim, attacker) : Drop{};
    if (!drop.templateName) return KillLog::Leave(victimId, "nothing");
    // `dropHeight` is below 0 in one edition. Even there, the bonus finds the ground, because it looks for it from 4 m above this position.
    if (position == Vec3{}) {
        position = victim->object.Position() + Vec3::Up * Edition::Current().battle.dropHeight;
        // An attacker on another device saw this device's plane where it was a moment ago, and is flying there. So the bonus appears there,
        // too. On the ground the difference hardly matters.
        constexpr auto shownLate = float(CloneStates::interpolationBackTime);
        const bool wasSeenLate = attacker && !attacker->IsMine() && victim->IsMine();
        if (wasSeenLate && victim.As<FlightController>()) position -= victim->Velocity() * shownLate;
    }
    Announce(drop.templateName, position, /*isMapBonus=*/false, {drop.amount, /*pointIndex=*/0, Realtime().Time(), victimId});
}

int BonusDispatcher::SilverBonusAmount(Vehicle victim, int tankGroupDelta) {
    const BonusAmounts& amounts = GameData::BonusAmountsData;
    const float luck = std::lerp(amounts.minRandomCoefficient, amounts.maxRandomCoefficient, MiscTools::RandomBetween(0.f, 1.f));
    return std::max(MiscTools::Round(Worth(victim, tankGroupDelta, BonusType::Silver, /*instant=*/false, luck), silverStep),
                    MIN_SILVER_AMOUNT);
}

static float LeastDivider() {
    return std::max(
        GameData::BonusAmountsData.GetDividerValue(highestGroupDelta, BonusType::Experience, /*forBot=*/false, /*instant=*/false), 1.f);
}

// Considers the vehicles that can be in this battle. A fully improved one has up to twice the catalogue's armour.
int BonusDispatcher::MostExperience() {
    float armor = 0;
    for (const auto& [id, model] : GameData::vehicleInfos)
        if (IsOfLevel(*model)) armor = std::max(armor, model->baseParams[VehicleInfo::VehicleParameter::Armor]);
    return int(2 * armor / LeastDivider());
}

// What the strongest gun earns by firing without a pause, measured by the bonuses of destroyed vehicles. The kills themselves bring up to 4
// times as much, and even the best player does at most half of that damage: 4 × ½ = 2.
double BonusDispatcher::MostExperienceAMinute() {
    float damage = 0;
    for (const auto& [id, model] : GameData::vehicleInfos) {
        if (!IsOfLevel(*model)) continue;
        const auto most = VehicleLimits::Of(id, /*isBoosted=*/false);
        damage = std::max(damage, most.rof * float(std::max(most.attack, most.rocketAttack)));
    }
    return 2 * damage / LeastDivider();
}

int BonusDispatcher::MostExperience(int victimId) {
    constexpr int rounding = experienceStep;
    const auto victim = BattleController::Vehicle(victimId);
    return victim ? Worth(victim, highestGroupDelta, BonusType::Experience, /*instant=*/false) + rounding : MostExperience();
}

int BonusDispatcher::ExperienceBonusAmount(Vehicle victim, Vehicle attacker, bool instant) {
    if (victim == attacker) return 0;
    const int amount =
        MiscTools::Round(Worth(victim, victim->VehicleGroup() - attacker->VehicleGroup(), BonusType::Experience, instant), experienceStep);
    // A dropped bonus is reduced only when a clanmate takes it, by RecalcBonusValueForItem.
    if (!instant || !VehicleController::AreClanmates(victim, attacker)) return amount;
    return int(GameData::ClanmateScoreBonusRatio * float(amount));
}
