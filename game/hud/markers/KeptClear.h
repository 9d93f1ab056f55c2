#pragma once

#include <vector>

#include "engine/math/Pose.h"
#include "engine/objects/Component.h"

class FlatRenderer;

// Belongs on objects with a fixed place on the battle screen: the names of vehicles fade where they would cover its object's picture.
class KeptClear : public Component {
public:
    static bool Covers(const Box& area);  // whether any such picture that is shown overlaps the area

    void WhenWoken() override;
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    static inline std::vector<KeptClear*> all;
    Ref<FlatRenderer> picture;
};
