#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

// An object of a page that moves: it begins hidden, and at its place whenever the page is shown.
class ShowHideGUIPage : public Component {
public:
    Vec3 defaultPagePosition;

    void MoveToDefaultPosition();
    void MoveToDefaultPositionAndShow();
    void Hide();
    void DisActivateWindow();  // when the texts are there

    void WhenWoken() override;
};
