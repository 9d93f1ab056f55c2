#pragma once

#include <vector>

#include "engine/base/Enum.h"
#include "engine/objects/Component.h"

class CameraAnchor;

// The stage of one step of the hangar's tutorials.
class TutorialHolder : public Component {
public:
    INNER_ENUM(CamAnchors, lowerLeft, middleLeft, upperLeft)

    Ref<SceneObject> wrapper;                // above all that the step shows
    std::vector<Ref<CameraAnchor>> anchors;  // the places of the screen to which its parts keep, in the order of CamAnchors
};
