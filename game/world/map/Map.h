#pragma once

#include "engine/drawing/scene/MeshRenderer.h"
#include "engine/physics/Collider.h"

// What is known of a battle's map: its middle, its bounds, how far one sees. One stands in every battle scene.
class Map : public Component {
public:
    static inline Ref<Map> Instance;

    static bool IsDark() { return Instance && Instance->isDark; }  // vehicles light their lamps

    // For vehicles that fly: outside the first bounds they are warned, outside the second they are turned back to this middle.
    static Vec3 MapCenterPos() { return Instance ? Instance->mapCenterPos : Vec3{}; }
    static Ref<Collider> OutOfMapWarningCol() { return Instance ? Instance->outOfMapWarningCol : Ref<Collider>(); }
    static Ref<Collider> OutOfMapCol() { return Instance ? Instance->outOfMapCol : Ref<Collider>(); }

    Ref<MeshRenderer> outlineGrid;  // a net at the map's edge that glows as the player comes near
    Ref<SceneObject> mapCenter;     // this and the next serve only the spare functions below
    Ref<Collider> mapCollider;      // round the whole map
    float cameraClippingDistance = 1500;
    bool isDark = false;

    float CameraClippingDistance() const { return cameraClippingDistance; }
    void SetActiveOutlineGrid(bool active);

    void WhenWoken() override;
    void BeforeFirstFrame() override;
    void WhenDestroyed() override;

    // Spare: nothing calls these.
    static Ref<SceneObject> MapCenter() { return Instance->mapCenter; }
    Vec3 FindRandomPointOnMap() const;  // on the ground

private:
    void OnMainTankAppeared();
    void OnBeforeReconnecting();
    Routine OutOfMapGridFading();

    Colour outlineGridColor;
    Vec3 mapReach;  // from its middle to its sides
    Routine outOfMapGridFading;
    Vec3 mapCenterPos;
    Ref<Collider> outOfMapWarningCol, outOfMapCol;
};
