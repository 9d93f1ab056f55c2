#pragma once

#include "engine/objects/Component.h"

// An offer wall for earning gold. It is switched off, so the bank has no entry for it.
class TapjoyHangar : public Component {
public:
    static inline Ref<TapjoyHangar> Instance;
    static constexpr bool IsTapjoyeble = false, IsTapjoyInitialized = false;

    void WhenWoken() override;
};
