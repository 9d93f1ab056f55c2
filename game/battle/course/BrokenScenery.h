#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/objects/Component.h"

class CrashableObjectBase;

// Keeps broken scenery the same for all players. Each device breaks by itself what vehicles and shots touch there. The master publishes
// what is broken, so that players who join later don't hide behind a market stall that nobody else sees.
class BrokenScenery : public Component {
public:
    void BeforeFirstFrame() override;

private:
    Routine Watch();
    void Compare();

    std::vector<Ref<CrashableObjectBase>> scenery;  // in the same order on all devices, whatever their graphics level hides
    std::optional<std::string> lastPublished;
};
