#pragma once

#include <optional>
#include <vector>

#include "engine/math/Rect.h"

class ClickableItem;
class GroupAlpha;
class InterfaceCamera;
class SceneObject;
class ScrollableArea;

// What is shown of the interface at the moment. For this folder alone.
struct ShownInterface {
    static std::vector<ClickableItem*> items;
    static std::vector<ScrollableArea*> areas;
    static std::vector<GroupAlpha*> alphas;
    static std::vector<InterfaceCamera*> cameras;  // hidden ones too: nobody else shows what is theirs

    static InterfaceCamera* MainCamera();                         // shows all that no other has for itself
    static InterfaceCamera* CameraOf(const SceneObject& object);  // none when nobody shows it
};

// How an object is seen through all that is round it.
struct Seen {
    float alpha = 1;
    std::optional<Rect> window;  // of the scroll areas; nothing can be seen when a side is not positive

    bool Nothing() const { return alpha <= 0 || (window && (window->width <= 0 || window->height <= 0)); }
};

// The branches of the scene that are faded or seen through a window, as they are now.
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
