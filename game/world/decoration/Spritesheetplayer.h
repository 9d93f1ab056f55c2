#pragma once

#include "engine/objects/Component.h"

class SceneRenderer;

// Shows the cells of its object's picture one after another, row by row from the top. The scene's clock decides which cell is shown, so an
// object that appears later starts in the middle.
class Spritesheetplayer : public Component {
public:
    int _uvTieX = 1, _uvTieY = 1;  // columns and rows
    int _fps = 10;
    bool Loop = false;  // if false, it stops before the last cell

    void BeforeFirstFrame() override;
    void EachFrame() override;

private:
    Ref<SceneRenderer> _myRenderer;
    int _lastIndex = -1;
};
