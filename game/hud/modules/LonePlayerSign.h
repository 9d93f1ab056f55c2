#pragma once

#include "engine/objects/Component.h"

// Where no bots fill up, the status line tells a player that he is the only one as yet. Who waits so isn't idle,
// and has his whole time for the battle when somebody comes.
class LonePlayerSign : public Component {
public:
    void WhenWoken() override;
    void EachFrame() override;

private:
    void Show();

    bool isAlone = false;
    float aloneFrom = 0;  // by the battle's clock
};
