#pragma once

#include "engine/objects/Component.h"

// Spare: keeps its object across scene changes; the one that comes with the next scene goes away.
class IndestructibleObject : public Component {
public:
    void WhenWoken() override;

private:
    static inline bool isInstantiated = false;  // once true, for good: the first one lives as long as the program
};
