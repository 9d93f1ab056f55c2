#pragma once

#include "engine/objects/Component.h"

// Fades everything on its object and below it.
class GroupAlpha : public Component {
public:
    float alpha = 1;

    void WhenEnabled() override;
    void WhenDisabled() override;
};
