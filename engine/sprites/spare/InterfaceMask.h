#pragma once

#include <vector>

#include "engine/sprites/FlatRenderer.h"

// While it is shown, lifts its parent object with all below it over the dark cover that hides the rest of a screen.
class InterfaceMask : public Component {
public:
    static constexpr int Lift = 10000;  // of the sorting order; covers lie below that

    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    std::vector<Ref<FlatRenderer>> lifted;
};
