#pragma once

#include "engine/math/Pose.h"
#include "engine/objects/Component.h"

class VehicleController;

// The two signs that show the way in training: the mark stands where the player is to go or to shoot, and the arrow tells him which way to
// turn while that place is out of his picture.
class GoalSigns : public Component {
public:
    // ---- What its template sets
    Ref<SceneObject> arrow;      // hangs before the camera, as its child
    Ref<SceneObject> arrowFace;  // its picture, chevrons that move within it
    Ref<SceneObject> goalMark;   // looks as large from afar as from near

    static Vec3 ArrowPosition();  // where the arrow seems to be: metres from the camera
    void HangBelow(const Ref<SceneObject>& camera, bool canFly);

    void ShowPlace(Vec3 place, float radius);
    void ShowEnemy(VehicleController& enemy);
    void Hide();

private:
    void MarkPlace(Vec3 place, float radius);
    void MarkEnemy(VehicleController& enemy);
    void PointUpAt(Vec3 place);
    void PutMark(Vec3 tip, float smallest, float upwards = -1);  // at least so large; it points down in his picture, or up with 1
    bool IsWellInPicture(Vec3 place) const;
    void ShowTurn(Vec3 goal);

    bool flies = false;  // so up and down are ways, too
    Vec3 turn;           // left, right, up or down in his picture; 0 where he need only go on
};
