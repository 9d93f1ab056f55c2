#pragma once

#include "engine/objects/Component.h"

class SceneRenderer;

// Shows the cells of its object's picture one after the other, row by row from the top. The scene's clock sets the cell, so an
// object that is shown later begins in the middle.
class Spritesheetplayer : public Component {
public:
    int _uvTieX = 1, _uvTieY = 1;  // columns and rows
    int _fps = 10;
    bool Loop = false;  // else it stops before the last cell

    void BeforeFirstFrame() override;
    void EachFrame() override;

private:
    Ref<SceneRenderer> _myRenderer;
    int _lastIndex = -1;
};
