#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"

// The advices that the loading screen gives: texts "advice_1" and so on.
class AdviceManager : public Component {
public:
    static inline Ref<AdviceManager> Instance;
    std::vector<int> advices;

    static std::string GetRandomAdvice();

    void WhenWoken() override { Instance = this; }
};
