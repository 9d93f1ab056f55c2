#pragma once

#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"

class Material;
class SceneRenderer;
class VehicleController;

// Moves tracks and road wheels with the vehicle on the same object. Any of the objects may be missing.
class CaterpillarMotion : public Component {
public:
    Ref<SceneObject> caterpillarLeft, caterpillarRight, caterpillarLeftLOD, caterpillarRightLOD;
    Ref<SceneObject> wheelsLeft, wheelsRight;  // their children are the wheels
    bool perpendicular = false;                // the track's texture runs from left to right, not upwards
    float trackSpinSpeed = 0.4f;               // lengths of that texture for each metre
    float turningGain = 4;                     // metres of track for each radian that the vehicle turns
    float wheelSpinSpeed = 80;                 // degrees for each metre

    struct TrackSpeeds {
        float left, right;
    };
    TrackSpeeds SpeedsAt(float forwardSpeed, float yawRate) const;
    bool IsTrack(SceneObject& part) const;  // if so, no other vehicle may share its material

    void WhenWoken() override;
    void EachFrame() override;

private:
    struct Track {
        Ref<SceneRenderer> renderer;
        Shared<Material> material;  // the renderer's own copy
    };
    struct Side {
        std::vector<Track> tracks;
        std::vector<Ref<SceneObject>> wheels;
    };

    void CacheWheels();
    void CacheMaterials();
    void OnQualitySettingsChanged() { CacheMaterials(); }  // the tracks may have other materials now
    void Roll(const Side& side, float metres) const;

    Ref<VehicleController> vehicleController;
    Side left, right;
};
