#pragma once

#include <vector>

#include "engine/math/Pose.h"
#include "engine/objects/Component.h"

class FlatRenderer;

// On what has a fixed place on the battle screen: the names of vehicles keep clear of its picture.
class KeptClear : public Component {
public:
    static bool Covers(const Box& area);  // any of them that is shown

    void WhenWoken() override;
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    static inline std::vector<KeptClear*> all;
    Ref<FlatRenderer> picture;
};
