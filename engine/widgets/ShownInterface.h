#pragma once

#include <optional>
#include <vector>

#include "engine/math/Rect.h"

class ClickableItem;
class GroupAlpha;
class InterfaceCamera;
class SceneObject;
class ScrollableArea;

// The parts of the interface that are shown at the moment. For this folder only.
struct ShownInterface {
    static std::vector<ClickableItem*> items;
    static std::vector<ScrollableArea*> areas;
    static std::vector<GroupAlpha*> alphas;
    static std::vector<InterfaceCamera*> cameras;  // hidden ones too, because no other camera shows what is theirs

    static InterfaceCamera* MainCamera();                         // shows everything that no other camera claims
    static InterfaceCamera* CameraOf(const SceneObject& object);  // null if no camera shows it
};

// How visible an object is, after the fading and clipping by everything above it.
struct Seen {
    float alpha = 1;
    std::optional<Rect> window;  // of the scroll areas; nothing is visible if a side isn't positive

    bool Nothing() const { return alpha <= 0 || (window && (window->width <= 0 || window->height <= 0)); }
};

// The branches of the scene that are faded, or seen through a window, at this moment.
class SeenBranches {
public:
    SeenBranches();
    Seen Of(const SceneObject& object) const;

private:
    struct Branch {
        const SceneObject* top;
        Seen seen;
    };
    std::vector<Branch> branches;
};
