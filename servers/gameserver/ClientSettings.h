#pragma once
#include "servers/gameserver/Json.h"

// The part of a profile that the game itself decides: options, tutorials, panels, statistics. None of it is worth anything in the shops.

// What a new player starts with. The first so many tutorials count as done.
Json FirstClientSettings(int tutorialsDone);

// Takes over what a save holds. A value out of its range leaves the one that stood, for the game may save before it has a valid one; keys
// that aren't the game's to decide, such as the money, are passed over.
void TakeClientSettings(const Json& save, Json& settings);

bool IsBattleTutorialDone(const Json& settings);  // true also when they don't say. Before it, no battle counts for a quest
