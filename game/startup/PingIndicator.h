#pragma once

#include "engine/objects/Component.h"

class ActivationScript;

namespace Bravik::Loading {
// Shows by its looks whether a ping is good: state 0 as long as it is unknown, then 1, 2 or 3.
class PingIndicator : public Component {
public:
    Ref<ActivationScript> activationScript;
    int pingGood = 100, pingNormal = 250;  // the longest that count so, in milliseconds

    void SetPing(int milliseconds);
};
}
