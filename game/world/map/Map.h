#pragma once

#include "engine/drawing/scene/MeshRenderer.h"
#include "engine/physics/Collider.h"

// The properties of a battle's map: its middle, its bounds, how far one can see. Every battle scene has one.
class Map : public Component {
public:
    static inline Ref<Map> Instance;
    static inline Ref<SceneObject> MyVehicle;  // set by BattleController

    static bool IsDark() { return Instance && Instance->isDark; }  // Nortage's vehicles switch their lights on

    // For vehicles that fly. Outside the first bounds players are warned, outside the second their vehicles turn back to this middle.
    static Vec3 MapCenterPos() { return Instance ? Instance->mapCenterPos : Vec3{}; }
    static Ref<Collider> OutOfMapWarningCol() { return Instance ? Instance->outOfMapWarningCol : Ref<Collider>(); }
    static Ref<Collider> OutOfMapCol() { return Instance ? Instance->outOfMapCol : Ref<Collider>(); }

    Ref<MeshRenderer> outlineGrid;        // a grid at the map's edge that glows as the player comes near
    Ref<SceneObject> mapCenter;           // this and the next one are only for the spare functions below
    Ref<Collider> mapCollider;            // around the whole map
    float cameraClippingDistance = 1500;  // metres; only used if the map has MapParticles::cameraParticles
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
