#pragma once

#include "engine/objects/Component.h"

// A wall of offers that earn gold. It is switched off, so the bank shows no entry for it.
class TapjoyHangar : public Component {
public:
    static inline Ref<TapjoyHangar> Instance;
    static constexpr bool IsTapjoyeble = false, IsTapjoyInitialized = false;

    void WhenWoken() override;
};
