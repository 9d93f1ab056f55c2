#pragma once

#include "engine/objects/Component.h"

// Spare: keeps its object across scene changes, and destroys the one that comes with the next scene.
class IndestructibleObject : public Component {
public:
    void WhenWoken() override;

private:
    static inline bool isInstantiated = false;  // never reset: the first one lives as long as the program
};
