#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"

class AudioClip;

// Where no bots fill up, the status line tells a player that he is the only one, and then that somebody has come. Who waits so isn't
// idle, and is sold no time. His clock stands until the first opponent comes. When all have left it runs on, since he has a battle to be
// paid for; but if another one comes after all, he has his time back.
class LonePlayerSign : public Component {
public:
    static bool IsAlone() { return instance && instance->isAlone; }
    static bool HasBattleBegun() { return !IsAlone() || instance->hadCompany; }

    Shared<AudioClip> cameSound;

    void WhenWoken() override;
    void EachFrame() override;

private:
    void Show();
    void Rouse();
    std::string Text();

    static inline Ref<LonePlayerSign> instance;
    bool isAlone = false, hadCompany = false;
    float aloneFrom = 0;  // by the battle's clock
};
