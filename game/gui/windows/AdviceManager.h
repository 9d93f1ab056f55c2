#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"

// The numbers of the tips for the loading screen, which are the texts "advice_1" and so on.
class AdviceManager : public Component {
public:
    static inline Ref<AdviceManager> Instance;
    std::vector<int> advices;

    static std::string GetRandomAdvice();

    void WhenWoken() override { Instance = this; }
};
