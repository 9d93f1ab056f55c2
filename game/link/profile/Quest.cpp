/*
 * Builds a quest from its JSON and measures it against the counters of the current battle. The
 * quest's name serves twice: as the key of its battle counter and, with a prefix, as the key of
 * its text. The player's VIP status is asked for at each call, so the current reward follows a
 * change of it.
 */
#include "game/link/profile/Quest.h"

#include <stdexcept>

#include "game/foundation/tools/CollectionExtensions.h"
#include "game/foundation/tools/DT.h"
#include "game/link/profile/BattleCounters.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/link/texts/Localizer.h"

Quest Quest::CreateFromDictionary(const Json& dict) {
    const JsonPrefs prefs(dict);
    Quest quest;
    prefs.Read("id", quest.id);
    if (!CollectionExtensions::Extract(prefs.ValueObjectDict("quest"), "type", quest.type, CollectionExtensions::Optional))
        throw std::invalid_argument("a quest of unknown type '" + prefs.ValueString("quest/type") + "'");
    prefs.Read("quest/name", quest.BattleStatsDictionaryKey);
    // A quest named "Kills" gets the text key "qstKills".
    quest.LocalizationKey = "qst" + quest.BattleStatsDictionaryKey;
    prefs.Read("quest/amount", quest.CompleteCount);
    quest.Reward = ProfileInfo::Price::FromDictionary(prefs.ValueObjectDict("quest/reward"));
    quest.VipReward = ProfileInfo::Price::FromDictionary(prefs.ValueObjectDict("quest/rewardVip"));
    prefs.Read("progress", quest.progress);
    prefs.Read("isComplete", quest.isComplete);
    return quest;
}

std::string Quest::LocalizedDescription() const {
    // A revenge is done or not done, so its text takes no amount.
    return type == Type::Revenge ? Localizer::GetText(LocalizationKey)
                                 : Localizer::GetText(LocalizationKey, {std::to_string(CompleteCount)});
}

ProfileInfo::Price Quest::CurReward() const {
    return GetQuestReward(ProfileInfo::IsPlayerVIP());
}

std::string Quest::ToString() const {
    return Format("{0} {1}", BattleStatsDictionaryKey, CompleteCount);
}

bool Quest::CheckQuestComplete() {
    if (type < Type::Collect || type > Type::MaxKillsInARowPerBattle) return false;  // a type sent as a number may be none of these
    // Revenge is a flag, not a count, so CompleteCount plays no part.
    if (type == Type::Revenge) return isComplete = BattleCounters::isRevengeDone;

    // All distance quests share one counter, whatever their names.
    const std::string counter = type == Type::Mileage ? ::ToString(BattleCounter::Mileage) : BattleStatsDictionaryKey;
    const auto count = BattleCounters::CountedForQuest(counter);
    if (!count) {
        DT::LogError("CheckQuestComplete(). BattleStatisticsManager.BattleStats not contains {0}", counter);
        return false;
    }
    // Assigns and returns at once. With 5 required, a count of 4 sets false, even if the profile
    // had sent true.
    return isComplete = *count >= CompleteCount;
}
