#pragma once

#include <map>

#include "engine/objects/Tracked.h"

struct SecondaryShot;

// Radar and pointers single out one enemy: the one who last fired a missile at the player, or at whom the player fired one.
namespace MainEnemy {
int Of(const SecondaryShot& shot);  // his player id; -1 when the player has no part in this launch

// Makes his mark the main one, if he has a mark.
template <class Mark>
void Choose(const std::map<int, Ref<Mark>>& marks, const SecondaryShot& shot) {
    const int enemy = Of(shot);
    if (!marks.contains(enemy)) return;
    for (const auto& [playerId, mark] : marks) mark->IsMain(playerId == enemy);
}
}
