#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

// An object that may be moved about on its page: whenever the page is shown, GUIPager puts it back at its place. It begins hidden.
class ShowHideGUIPage : public Component {
public:
    Vec3 defaultPagePosition;

    void MoveToDefaultPosition();
    void MoveToDefaultPositionAndShow();
    void Hide();
    void DisActivateWindow();  // at the start, once the texts are loaded

    void WhenWoken() override;
};
