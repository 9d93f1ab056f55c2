#pragma once

#include <vector>

#include "engine/sprites/FlatRenderer.h"

// While it is shown, lifts its parent object and everything below that above the dark cover that hides the rest of the screen.
class InterfaceMask : public Component {
public:
    static constexpr int Lift = 10000;  // added to the sorting order; covers lie below that

    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    std::vector<Ref<FlatRenderer>> lifted;
};
