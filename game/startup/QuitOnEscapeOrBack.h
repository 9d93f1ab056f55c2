#pragma once

#include "engine/objects/Component.h"

// Makes the back key end the game at once, for scenes where there is nothing to lose.
class QuitOnEscapeOrBack : public Component {
public:
    void EachFrame() override;
};
