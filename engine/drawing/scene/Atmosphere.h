#pragma once

#include "engine/drawing/Surroundings.h"
#include "engine/objects/Component.h"

// Sets the sky, the fog and the ambient light while it is shown. Without one, a scene has a clear morning.
class Atmosphere : public Component, public Surroundings {
public:
    static inline Ref<Atmosphere> Current;  // the one shown last; none once that one is hidden

    void WhenEnabled() override { Current = this; }
    void WhenDisabled() override;
};
