#pragma once
#include "servers/gameserver/Battle.h"
#include "servers/gameserver/requests/Request.h"

// A player has three quests a day, one after another, each to be done within one battle. A quest's id is its day times three plus its place
// in the day. Together with the player's id, it tells what the quest is. So only the last paid quest is stored, and a battle that lasts
// past midnight keeps its quest.

int CurrentQuest(const Profile& profile);  // 0 if today's are done

Json QuestsForGame(const Request& request);
Json QuestForGame(const Request& request, const Battle& battle);  // the battle must have one

// Pays the quest of a battle that ends, if it was done, and returns the section "quest" of the battle's result. `minutes` is the length of
// the battle, without the time for which other battles have been paid. If none is left, the quest isn't paid.
Json SettleQuest(Request& request, const Battle& battle, double minutes);
