#include "game/progress/Quest.h"

#include <stdexcept>

#include "game/foundation/CollectionExtensions.h"
#include "game/foundation/Format.h"
#include "game/foundation/JsonPrefs.h"
#include "game/server/Localizer.h"
#include "game/server/ProfileOperations.h"

Quest Quest::CreateFromDictionary(const Json& dict) {
    const JsonPrefs prefs(dict);
    Quest quest;
    prefs.Read("id", quest.id);
    if (!CollectionExtensions::Extract(prefs.ValueObjectDict("quest"), "type", quest.type, false))
        throw std::invalid_argument("a quest of unknown type '" + prefs.ValueString("quest/type") + "'");
    prefs.Read("quest/name", quest.BattleStatsDictionaryKey);
    quest.LocalizationKey = "qst" + quest.BattleStatsDictionaryKey;
    prefs.Read("quest/amount", quest.CompleteCount);
    quest.Reward = ProfileInfo::Price::FromDictionary(prefs.ValueObjectDict("quest/reward"));
    quest.VipReward = ProfileInfo::Price::FromDictionary(prefs.ValueObjectDict("quest/rewardVip"));
    prefs.Read("progress", quest.progress);
    prefs.Read("isComplete", quest.isComplete);
    return quest;
}

std::string Quest::LocalizedDescription() const {
    return type == Type::Revenge ? Localizer::GetText(LocalizationKey)
                                 : Localizer::GetText(LocalizationKey, {std::to_string(CompleteCount)});
}

ProfileInfo::Price Quest::CurReward() const {
    return GetQuestReward(ProfileInfo::IsPlayerVIP());
}

std::string Quest::ToString() const {
    return Format("{0} {1}", BattleStatsDictionaryKey, CompleteCount);
}
