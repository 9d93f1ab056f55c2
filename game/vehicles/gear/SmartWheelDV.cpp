#include "game/vehicles/gear/SmartWheelDV.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/tools/DT.h"

SCENE_CLASS(SmartWheelDV, Wheel, mutationOverTimeWithoutGroun)

float SmartWheelDV::CalulateRayCastLenght() {
    const float whole = Wheel::CalulateRayCastLenght();
    if (mutationLevel >= 0 && mutationLevel <= 1) return whole * mutationLevel;
    DT::LogError(&object, "Uncorrect mutation curve in {0}", object.name);
    return whole;
}

void SmartWheelDVExtensions::ReloadMutationLevel(const std::vector<Ref<SmartWheelDV>>& wheels, float secondsWithoutGround) {
    for (auto& wheel : wheels) wheel->CalculateMutationLevel(secondsWithoutGround);
}
