#pragma once

#include "engine/objects/Component.h"

// Lets the back key end the game at once, for scenes in which there is nothing to lose.
class QuitOnEscapeOrBack : public Component {
public:
    void EachFrame() override;
};
