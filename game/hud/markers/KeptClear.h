#pragma once

#include <vector>

#include "engine/math/Pose.h"
#include "engine/objects/Component.h"

class FlatRenderer;

// Sits on objects with a fixed place on the battle screen. The names of vehicles move or fade where they would cover the object's picture,
// and arrows towards enemies go below it.
class KeptClear : public Component {
public:
    static Box PictureOver(const Box& area);  // one of these pictures that the area overlaps; empty if there is none
    static bool Covers(const Box& area) { return !PictureOver(area).Empty(); }

    void WhenWoken() override;
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    static inline std::vector<KeptClear*> all;
    Ref<FlatRenderer> picture;
};
