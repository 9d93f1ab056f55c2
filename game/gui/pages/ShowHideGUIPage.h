#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

// An object that can be moved around on its page. GUIPager puts it back in its place whenever the page opens. The object is
// hidden at first.
class ShowHideGUIPage : public Component {
public:
    Vec3 defaultPagePosition;

    void MoveToDefaultPosition();
    void MoveToDefaultPositionAndShow();
    void Hide();
    void DisActivateWindow();  // called when the texts have been loaded

    void WhenWoken() override;
};
