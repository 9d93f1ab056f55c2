#pragma once
#include "servers/gameserver/Battle.h"
#include "servers/gameserver/requests/Request.h"

// A player has three quests a day, one after the other, each to be done within one battle. A quest's id is its day times three
// plus its place in the day, and with the player's id it tells what the quest is. So all that is stored is the last one paid,
// and a battle that lasts past midnight keeps its quest.

int CurrentQuest(const Profile& profile);  // 0 when today's are done

Json QuestsForGame(const Request& request);
Json QuestForGame(const Request& request, const Battle& battle);  // the battle must have one

// Pays the quest of a battle that ends, if it is done. Gives the section "quest" of the battle's result. `minutes` is how long the battle
// was, without the time for which others have been paid; one that has none left pays no quest.
Json SettleQuest(Request& request, const Battle& battle, double minutes);
