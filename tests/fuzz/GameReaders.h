#pragma once

#include "game/foundation/tools/Json.h"
#include "tests/fuzz/Fuzzing.h"

// What a real game server answers a new player, by path.
Json GoodAnswers(const char* content);

// What the other players of a battle send: PeerReader.cpp.
Reader OtherPlayers();
