#pragma once

#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

class CrashableObjectBase;

// The part of breakable scenery that is touched or shot. It stands beside what it breaks, below one parent:
//     Fence
//         Whole : MeshRenderer mesh=fence + CrashableObjectDisappear
//         Trigger layer=Sensor : BoxCollider trigger=yes + CrashTriggerCollision crashableObjects=[Whole]
// Every client breaks its own scenery; nothing is sent.
class CrashTriggerBase : public Component {
public:
    std::vector<Ref<CrashableObjectBase>> crashableObjects;

    static Ref<CrashTriggerBase> Beside(const Ref<SceneObject>& hitObject);  // the first among the children of its parent, or none

    static void BreakOnTheWay(Vec3 from, Vec3 to);  // all that a shot flies through; it goes on
    void CallCrash(Ref<Collider> collider);         // of whatever has touched it; none for a shot
};
