#pragma once

#include <map>
#include <string>

#include "engine/objects/Component.h"

class Animation;

// Named numbers, each the speed of an animation that loops: at 0 it stands, below 0 it runs backwards.
//     Mech : Animator floats={Walk=Legs Turn=Hips}
class Animator : public Component {
public:
    std::map<std::string, Ref<Animation>> floats;

    void SetFloat(const std::string& name, float value);  // a name that it doesn't have moves nothing
};
