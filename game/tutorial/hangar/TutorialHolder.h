#pragma once

#include <vector>

#include "engine/base/Enum.h"
#include "engine/objects/Component.h"

class CameraAnchor;

// Holds the parts of one step of the hangar's tutorials.
class TutorialHolder : public Component {
public:
    INNER_ENUM(CamAnchors, lowerLeft, middleLeft, upperLeft)

    Ref<SceneObject> wrapper;                // parent of everything that the step shows
    std::vector<Ref<CameraAnchor>> anchors;  // the places on the screen for its parts, in the order of CamAnchors
};
