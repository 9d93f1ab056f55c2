#include "game/battle/report/BattleResult.h"

#include "engine/math/Maths.h"
#include "game/foundation/tools/DT.h"
#include "game/link/requests/JsonPrefs.h"
#include "rules/BattleReport.h"

std::optional<Quest> Http::ReadQuest(const JsonPrefs& answer, const std::string& key) try {
    const Json* described = answer.ValueObjectDict(key, nullptr);
    return described ? std::optional(Quest::CreateFromDictionary(*described)) : std::nullopt;
} catch (const std::exception& error) {
    DT::LogError("Can't update quest: {0}\n{1}", error.what(), ToJsonString(answer.ValueObjectDict(key)));
    return {};
}

Http::BattleResult Http::BattleResult::FromPrefs(const JsonPrefs& answer) {
    BattleResult result;
    result.place = answer.ValueInt("result/place");
    result.isProperBattleEnd = answer.ValueBool("result/isProperBattleEnd");
    result.isEnoughPlayers = answer.ValueBool("result/isEnoughPlayers");
    if (const auto award = answer.ValuePrice("result/award")) result.award = *award;

    const auto number = [&](const std::string& name) { return answer.ValueInt("stats/" + name); };
    const auto counted = [&](BattleCounter counter) { return number(ReportedCounters().at(counter)); };
    result.gold = number("gold");
    result.silverBase = number("silverBase");
    result.silverVIP = number("silverVIP");
    result.experienceBase = number("experienceBase");
    result.experienceVIP = number("experienceVIP");
    result.fuel = number("fuel");
    result.speedBoosters = number("speedBoosters");
    result.reloadBoosters = number("reloadBoosters");
    result.attackBoosters = number("attackBoosters");
    result.heals = number("heals");
    result.mines = number("mines");
    result.missiles = number("missiles");
    result.shoots = counted(BattleCounter::Shoots);
    result.shootsSaclos = counted(BattleCounter::Shoots_SACLOS);
    result.shootsIrcm = counted(BattleCounter::Shoots_IRCM);
    result.hits = counted(BattleCounter::Hits);
    result.hitsSaclos = counted(BattleCounter::Hits_SACLOS);
    result.takenHits = counted(BattleCounter::TakenHits);
    result.takenHitsSaclos = counted(BattleCounter::TakenHits_SACLOS);
    result.givenDamage = counted(BattleCounter::GivenDamage);
    result.givenDamageSaclos = counted(BattleCounter::GivenDamage_SACLOS);
    result.takenDamage = counted(BattleCounter::TakenDamage);
    result.takenDamageSaclos = counted(BattleCounter::TakenDamage_SACLOS);
    result.frags = number("frags");
    result.deaths = number("deaths");
    result.mileage = answer.ValueFloat("stats/mileage");
    result.isBattleAsVip = answer.ValueBool("stats/isBattleAsVip");
    result.isDoubleExp = answer.ValueBool("stats/isDoubleExp");
    result.isNewbie = answer.ValueBool("stats/isNewbie");
    result.maxKillsInARow = number("maxKillsInARow");

    result.isAllQuestsCompleted = answer.ValueBool("quest/isAllCompleted");
    if (answer.Contains("quest/current/id")) result.quest = ReadQuest(answer, "quest/current");
    if (answer.Contains("quest/all/value"))
        if (const auto all = answer.ValuePrice("quest/all")) result.questAll = *all;
    return result;
}

int Http::BattleResult::Accuracy() const {
    return shoots ? TruncateToInt(hits * 100.f / shoots) : 0;
}
