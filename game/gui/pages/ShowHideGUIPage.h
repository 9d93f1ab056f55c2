#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

// An object that may be moved about on its page: whenever the page is shown, it is back at its place. It begins hidden.
class ShowHideGUIPage : public Component {
public:
    Vec3 defaultPagePosition;

    void MoveToDefaultPosition();
    void MoveToDefaultPositionAndShow();
    void Hide();
    void DisActivateWindow();  // once the texts are loaded

    void WhenWoken() override;
};
