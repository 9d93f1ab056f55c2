#pragma once
#include "servers/gameserver/Json.h"

// The part of a profile that the game itself decides: options, tutorials, panels, statistics. None of it is worth anything in the shops.

// The settings with which a new player starts. The first `tutorialsDone` tutorials count as done.
Json FirstClientSettings(int tutorialsDone);

// Takes over the values of a save. One that is out of range is ignored, because the game may save before it has a valid one. Keys that
// aren't the game's to decide, such as the money, are ignored, too.
void TakeClientSettings(const Json& save, Json& settings);

bool IsBattleTutorialDone(const Json& settings);  // also true if the settings don't say. Until it is done, no battle counts for a quest
