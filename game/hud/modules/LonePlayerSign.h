#pragma once

#include "engine/objects/Component.h"

// Where no bots fill up, the status line tells a player that he is the only one. Who waits so isn't idle, and is sold no time. His
// clock stands until the first opponent comes. When all have left it runs on, since he has a battle to be paid for; but if another one
// comes after all, he has his time back.
class LonePlayerSign : public Component {
public:
    static bool IsAlone() { return instance && instance->isAlone; }
    static bool HasBattleBegun() { return !IsAlone() || instance->hadCompany; }

    void WhenWoken() override;
    void EachFrame() override;

private:
    void Show();

    static inline Ref<LonePlayerSign> instance;
    bool isAlone = false, hadCompany = false;
    float aloneFrom = 0;  // by the battle's clock
};
