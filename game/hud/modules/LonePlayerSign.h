#pragma once

#include "engine/objects/Component.h"

// Where no bots fill up, the status line tells a player that he is the only one as yet.
class LonePlayerSign : public Component {
public:
    void WhenWoken() override;

private:
    void Show();
};
