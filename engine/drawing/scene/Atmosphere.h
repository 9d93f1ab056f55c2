#pragma once

#include "engine/drawing/Surroundings.h"
#include "engine/objects/Component.h"

// Sky, fog and the light that comes from everywhere, while it is shown. Without one a scene has a clear morning.
class Atmosphere : public Component, public Surroundings {
public:
    static inline Ref<Atmosphere> Current;  // the one shown last; none once that is hidden

    void WhenEnabled() override { Current = this; }
    void WhenDisabled() override;
};
