#pragma once

#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"

class Material;
class SceneRenderer;
class VehicleController;

// Lets tracks run and road wheels turn as the vehicle on its object moves. Any of the objects may be missing.
class CaterpillarMotion : public Component {
public:
    Ref<SceneObject> caterpillarLeft, caterpillarRight, caterpillarLeftLOD, caterpillarRightLOD;
    Ref<SceneObject> wheelsLeft, wheelsRight;  // their children are the wheels
    bool perpendicular = false;                // the track's picture runs from left to right, not upwards
    float trackSpinSpeed = 0.4f;               // lengths of that picture for each metre
    float turningGain = 4;                     // metres of track for each radian that the vehicle turns
    float wheelSpinSpeed = 80;                 // degrees for each metre

    struct TrackSpeeds {
        float left, right;
    };
    TrackSpeeds SpeedsAt(float forwardSpeed, float yawRate) const;
    bool IsTrack(SceneObject& part) const;

    void WhenWoken() override;
    void EachFrame() override;

private:
    struct Track {
        Ref<SceneRenderer> renderer;
        Shared<Material> material;  // its own
    };
    struct Side {
        std::vector<Track> tracks;
        std::vector<Ref<SceneObject>> wheels;
    };

    void CacheWheels();
    void CacheMaterials();
    void OnQualitySettingsChanged() { CacheMaterials(); }  // CubemapSwitcher may have given the tracks others
    void Roll(const Side& side, float metres) const;

    Ref<VehicleController> vehicleController;
    Side left, right;
};
