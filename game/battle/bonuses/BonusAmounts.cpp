#include "game/battle/bonuses/BonusAmounts.h"

#include "game/foundation/tools/DT.h"
#include "game/link/requests/JsonPrefs.h"

BonusAmounts::BonusAmounts(const Json& amountDividers) {
    for (const Json& one : amountDividers) {
        const JsonPrefs prefs(one);
        const int delta = prefs.ValueInt("tankGroupDelta");
        if (dividers.contains(delta)) {
            DT::LogError("A second divider for tankGroupDelta = {0} is left out", delta);
            continue;
        }
        Divider& divider = dividers[delta];
        prefs.Read("expInstantPlayer", divider.experienceInstantPlayer);
        prefs.Read("expDropPlayer", divider.experienceDropPlayer);
        prefs.Read("expInstantBot", divider.experienceInstantBot);
        prefs.Read("expDropBot", divider.experienceDropBot);
        prefs.Read("silverPlayer", divider.silverPlayer);
        prefs.Read("silverBot", divider.silverBot);
    }
}

float BonusAmounts::Divider::GetValue(BonusType type, bool forBot, bool instant) const {
    if (type == BonusType::Silver) return float(forBot ? silverBot : silverPlayer);
    if (type != BonusType::Experience) return 1;
    if (instant) return float(forBot ? experienceInstantBot : experienceInstantPlayer);
    return float(forBot ? experienceDropBot : experienceDropPlayer);
}

BonusAmounts::Divider BonusAmounts::GetDivider(int tankGroupDelta) const {
    const auto found = dividers.find(tankGroupDelta);
    if (found != dividers.end()) return found->second;
    DT::LogWarning("Suitable divider for tankGroupDelta = {0} not found! Using 1.", tankGroupDelta);
    return {};
}

float BonusAmounts::GetDividerValue(int tankGroupDelta, BonusType type, bool forBot, bool instant) const {
    return GetDivider(tankGroupDelta).GetValue(type, forBot, instant);
}

void GameData::ReadBonuses(const JsonPrefs& options) {
    const JsonPrefs data(options.ValueObjectDict("BonusesData"));
    auto& chances = BonusChancesData;
    data.Read("minPlayersForBonusesSpawn", chances.minPlayersForSpawn);
    data.Read("goldChance", chances.goldChance);
    data.Read("goldChanceMin", chances.goldChanceMin);
    data.Read("silverChance", chances.silverChance);
    data.Read("experienceChance", chances.experienceChance);

    BonusAmountsData = BonusAmounts(data.ValueObjectList("amountDividers"));
    data.Read("silverRandCoeffMin", BonusAmountsData.minRandomCoefficient);
    data.Read("silverRandCoeffMax", BonusAmountsData.maxRandomCoefficient);
}
