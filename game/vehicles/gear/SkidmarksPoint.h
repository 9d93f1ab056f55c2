#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "game/foundation/events/EventId.h"

class Skidmarks;
class VehicleController;
struct EventInfo;
struct ISkidmarksHittable;

// Lets the nearest wheel of its vehicle leave a mark. The vehicle decides when.
class SkidmarksPoint : public Component {
public:
    static constexpr int DEFAULT_SKIDMARK_ID = -1;  // no strip to continue
    static constexpr float GROUND_OFFSET = 0.01f;   // metres, to which Skidmarks adds its own

    bool CheckGroundContact();                             // remembers the place; false in water, which keeps no marks
    void Draw();                                           // continues the mark to that place
    void Chop() { lastSkidmarkId = DEFAULT_SKIDMARK_ID; }  // the next mark begins another strip

    void WhenWoken() override;

private:
    Ref<ISkidmarksHittable> FindClosestWheelOrDefault();  // ignores wheels that another point has claimed, and claims the one it finds
    void OnTankKilled(EventId id, EventInfo* info);
    void OnTankRespawned(EventId id, EventInfo* info) { OnTankKilled(id, info); }

    Ref<VehicleController> vehicleController;
    Ref<Skidmarks> skidmarks;
    Ref<ISkidmarksHittable> closestWheel;
    int lastSkidmarkId = DEFAULT_SKIDMARK_ID;  // the section in which its strip ends
    Vec3 hitPoint, hitNormal;
};
