#pragma once

#include "engine/math/Pose.h"
#include "engine/objects/Component.h"

class VehicleController;

// Show the way in training. There is one for each thing: the mark stands where the player is to go or to shoot, and chevrons tell which way
// to turn while that is out of his picture.
class GoalSigns : public Component {
public:
    // ---- What its template sets
    Ref<SceneObject> arrow;      // hangs before the camera and tells which way to turn
    Ref<SceneObject> arrowFace;  // what is seen of it
    Ref<SceneObject> goalMark;   // as large from near and far

    static Vec3 ArrowPosition();  // where the arrow seems to be, seen from the camera
    void HangBelow(const Ref<SceneObject>& camera, bool canFly);

    void ShowPlace(Vec3 place, float radius);
    void ShowEnemy(VehicleController& enemy);
    void Hide();

private:
    void MarkPlace(Vec3 place, float radius);
    void MarkEnemy(VehicleController& enemy);
    void PointUpAt(Vec3 place);
    void PutMark(Vec3 tip, float smallest, float upwards = -1);  // as he sees it; 1 points up
    bool IsWellInPicture(Vec3 place) const;
    void ShowTurn(Vec3 goal);

    bool flies = false;  // so up and down are ways, too
    Vec3 turn;           // left, right, up or down in his picture; none where he need only go on
};
