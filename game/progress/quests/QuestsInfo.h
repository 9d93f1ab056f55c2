#pragma once

#include <vector>

#include "game/progress/quests/Quest.h"

// The player's quests of the day, in their order.
namespace QuestsInfo {
extern std::vector<Quest> quests;
int CurrentQuestIndex();  // as many as are complete
bool IsAllQuestsCompleted();

ProfileInfo::Price GetAllQuestsReward(bool isVip);  // for completing all of a day
ProfileInfo::Price CurRewardForThreeQuests();       // the same, for this player

void FromDictionary(const Json& list);  // replaces them
}
