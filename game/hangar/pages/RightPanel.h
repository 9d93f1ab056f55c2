#pragma once

#include <vector>

#include "engine/objects/Component.h"

class ScrollableVerticalPanel;
struct EventInfo_U;

// The buttons at the hangar's right edge. They make room for messages and for all who ask them to.
class RightPanel : public Component {
public:
    static inline Ref<RightPanel> Instance;
    Ref<ScrollableVerticalPanel> rightPanel;

    static bool IsSwiped();  // the player is scrolling the panel: the finger that lifts from a button then hasn't tapped it

    void WhenWoken() override;

private:
    void OnChangeElementStateRequest(const EventInfo_U& told);
    void UpdateVisibility();

    std::vector<Ref<Component>> panelHiders;
};
