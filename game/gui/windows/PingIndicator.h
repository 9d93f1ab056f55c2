#pragma once

#include "engine/objects/Component.h"

class ActivationScript;

namespace Bravik::Loading {
// Shows whether a ping is good: state 0 while it is unknown, then 1, 2 or 3.
class PingIndicator : public Component {
public:
    Ref<ActivationScript> activationScript;
    int pingGood = 100, pingNormal = 250;  // the highest that count as good and as normal, in milliseconds

    void SetPing(int milliseconds);
};
}
