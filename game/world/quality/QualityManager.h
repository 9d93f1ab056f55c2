#pragma once

#include "engine/objects/SceneObject.h"
#include "game/world/quality/GraphicsLevel.h"

class VehicleController;

// Keeps the quality of the picture, tells of its changes and fits the materials of vehicles to it.
class QualityManager : public Component {
public:
    static inline int CurrentQualityLevel = 0;  // of QualityLevels

    static std::string QualitySuffix() { return CurrentQualityLevel < 2 ? "_min" : "_max"; }  // of shell templates
    static void SetQualityLevel(int newLevel);

    // Each vehicle is announced with BattleVehicleMaterialsChanged when it is done; its camouflage is painted then.
    static Task<> BattleVehicleMaterialsChanging(Ref<VehicleController> vehicle, GraphicsLevel graphicsLevel);

    void WhenWoken() override;

private:
    static inline Ref<QualityManager> instance;
};
