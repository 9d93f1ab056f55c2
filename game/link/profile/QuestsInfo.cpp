/*
 * Holds the list of quests, which FromDictionary refills from the profile, and derives the current
 * position from the completion flags instead of storing it.
 */
#include "game/link/profile/QuestsInfo.h"

#include "engine/device/Log.h"
#include "game/link/profile/ProfileOperations.h"
#include "rules/GameRules.h"

std::vector<Quest> QuestsInfo::quests;

// With the first two of three completed, this is 2, the index of the third. With all completed it
// equals the size and is no valid index.
int QuestsInfo::CurrentQuestIndex() {
    return int(std::count_if(quests.begin(), quests.end(), [](const Quest& quest) { return quest.isComplete; }));
}

// True for an empty list too.
bool QuestsInfo::IsAllQuestsCompleted() {
    return CurrentQuestIndex() >= int(quests.size());
}

ProfileInfo::Price QuestsInfo::GetAllQuestsReward(bool isVip) {
    return ProfileInfo::Price::Gold(isVip ? GameRules::vipRewardForAllQuests : GameRules::rewardForAllQuests);
}

ProfileInfo::Price QuestsInfo::CurRewardForThreeQuests() {
    return GetAllQuestsReward(ProfileInfo::IsPlayerVIP());
}

void QuestsInfo::FromDictionary(const Json& list) {
    quests.clear();
    for (const Json& one : list) {
        try {
            quests.push_back(Quest::CreateFromDictionary(one));
        } catch (const std::invalid_argument& error) {
            Log::Error("Left out " + std::string(error.what()));
        }
    }
}
