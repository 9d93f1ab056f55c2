#pragma once

#include "engine/math/Pose.h"
#include "engine/objects/Component.h"

class VehicleController;

// The two signs that show the way in the battle tutorial. The mark is where the player should go or shoot. The arrow shows which way to
// turn while that place is out of view.
class GoalSigns : public Component {
public:
    // ---- What its template sets
    Ref<SceneObject> arrow;          // in front of the camera, as its child
    Ref<SceneObject> arrowFace;      // the arrow's picture, chevrons that move within it
    Ref<SceneObject> goalMark;       // looks equally large at any distance
    Vec3 arrowPosition{0, 2.7f, 9};  // where the arrow seems to be, in metres from the camera

    void AttachTo(const Ref<SceneObject>& camera, bool canFly);

    void ShowPlace(Vec3 place, float radius);
    void ShowEnemy(VehicleController& enemy);
    void Hide();

private:
    void MarkPlace(Vec3 place, float radius);
    void MarkEnemy(VehicleController& enemy);
    void PointUpAt(Vec3 place);
    void PutMark(Vec3 tip, float smallest, float upwards = -1);  // `smallest`: its least size; `upwards`: 1 points up, -1 down
    bool IsWellInPicture(Vec3 place) const;
    void ShowTurn(Vec3 goal);

    bool flies = false;  // the player's vehicle does, so it may also have to turn up or down
    Vec3 turn;           // left, right, up or down in the picture; 0 if the player only has to go on
};
