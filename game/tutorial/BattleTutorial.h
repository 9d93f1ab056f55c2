#pragma once

#include "engine/data/Enum.h"
#include "engine/objects/Component.h"
#include "game/link/profile/ProfileOperations.h"

// Stand-in: the lessons of a new player's first battle. No scene has it, so none is ever running.
class BattleTutorial : public Component {
public:
    INNER_ENUM(BattleLessons, greetings, move, turret, throttle, upDown, pickUpBonus, fire, useDefense, killEnemies)

    static inline Ref<BattleTutorial> Instance;

    static BattleLessons CurrentBattleLesson() { return BattleLessons::greetings; }
    static bool IsCompleted() { return ProfileInfo::IsBattleTutorialCompleted(); }
};
