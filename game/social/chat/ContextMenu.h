#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

class SlicedSprite;

namespace Tanks {
// A menu that pops up beside a player's row in a list.
class ContextMenu : public Component {
public:
    Ref<SlicedSprite> sprBg;
    Ref<SceneObject> wrapper;  // shown while the menu is open
    std::vector<Ref<SceneObject>> items;

    int Count() const;  // entries that are shown
    void HideContextMenu() { wrapper->Active(false); }
};
}
