#pragma once

#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

class CrashableObjectBase;

// The part of breakable scenery that reacts to touches and shots. It shares a parent with whatever it breaks:
//     Fence
//         Whole : MeshRenderer mesh=fence + CrashableObjectDisappear
//         Trigger layer=Sensor : BoxCollider trigger=yes + CrashTriggerCollision crashableObjects=[Whole]
// Every device breaks its own scenery. Players who join later learn of it by BrokenScenery.
class CrashTriggerBase : public Component {
public:
    std::vector<Ref<CrashableObjectBase>> crashableObjects;

    static Ref<CrashTriggerBase> Beside(const Ref<SceneObject>& hitObject);  // the trigger of the scenery that was hit; may be null

    static void BreakOnTheWay(Vec3 from, Vec3 to);  // breaks everything that a shot flies through, without stopping the shot
    void CallCrash(Ref<Collider> collider);         // `collider` is what touched it; null for a shot
};
