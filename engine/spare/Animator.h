#pragma once

#include <map>
#include <string>

#include "engine/objects/Component.h"

class Animation;

// Named numbers, each the speed of a looping animation: at 0 it stands still, below 0 it runs backwards.
//     Mech : Animator floats={Walk=Legs Turn=Hips}
class Animator : public Component {
public:
    std::map<std::string, Ref<Animation>> floats;

    void SetFloat(const std::string& name, float value);  // ignores a name that it doesn't have
};
