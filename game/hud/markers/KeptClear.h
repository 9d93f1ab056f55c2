#pragma once

#include <vector>

#include "engine/math/Pose.h"
#include "engine/objects/Component.h"

class FlatRenderer;

// Sits on objects with a fixed place on the battle screen. The names of vehicles move or fade where they would cover the object's picture.
class KeptClear : public Component {
public:
    static bool Covers(const Box& area);  // whether the area overlaps any of these pictures

    void WhenWoken() override;
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    static inline std::vector<KeptClear*> all;
    Ref<FlatRenderer> picture;
};
