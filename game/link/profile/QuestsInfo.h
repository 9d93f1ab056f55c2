#pragma once

#include <vector>

#include "game/link/profile/Quest.h"

// The player's quests of the day, in order.
namespace QuestsInfo {
extern std::vector<Quest> quests;
int CurrentQuestIndex();  // quests are done in order, so this is the number of completed ones
bool IsAllQuestsCompleted();

ProfileInfo::Price GetAllQuestsReward(bool isVip);  // for completing all quests of a day
ProfileInfo::Price CurRewardForThreeQuests();       // the same, for this player

void FromDictionary(const Json& list);  // replaces the quests
}
