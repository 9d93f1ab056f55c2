#pragma once

#include "engine/objects/Component.h"

// Decides when players may buy more time. TopPanelValues shows the offer.
class ProlongationOffer : public Component {
public:
    void WhenWoken() override;
    void EachFrame() override;

private:
    bool mayShowCriticalTime = true;  // more time may still be offered
};
