#pragma once

#include <vector>

#include "engine/objects/Component.h"

class ScrollableVerticalPanel;
struct EventInfo_U;

// The buttons at the hangar's right edge. They are hidden during messages, and while a tutorial wants them hidden.
class RightPanel : public Component {
public:
    static inline Ref<RightPanel> Instance;
    Ref<ScrollableVerticalPanel> rightPanel;

    static bool IsSwiped();  // the player is scrolling the panel, so lifting the finger from a button isn't a tap

    void WhenWoken() override;

private:
    void OnChangeElementStateRequest(const EventInfo_U& told);
    void UpdateVisibility();

    std::vector<Ref<Component>> panelHiders;
};
