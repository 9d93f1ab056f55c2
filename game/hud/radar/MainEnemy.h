#pragma once

#include <map>

#include "engine/objects/Tracked.h"

struct SecondaryShot;

// The radar and the arrows highlight one enemy: the last one that fired a missile at the player, or that the player fired one at.
namespace MainEnemy {
int Of(const SecondaryShot& shot);  // that enemy's player id, or -1 if the player has no part in this shot

// Makes that enemy's mark the main one, if there is such a mark.
template <class Mark>
void Choose(const std::map<int, Ref<Mark>>& marks, const SecondaryShot& shot) {
    const int enemy = Of(shot);
    if (!marks.contains(enemy)) return;
    for (const auto& [playerId, mark] : marks) mark->IsMain(playerId == enemy);
}
}
