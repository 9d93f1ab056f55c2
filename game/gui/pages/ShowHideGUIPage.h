#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

// Spare: no page has one. An object that can be moved around on its page. GUIPager puts it back whenever the page opens.
class ShowHideGUIPage : public Component {
public:
    Vec3 defaultPagePosition;

    void MoveToDefaultPosition();
    void MoveToDefaultPositionAndShow();
    void Hide();
    void DisActivateWindow();  // called when the hangar starts; the object is visible until then, so that it wakes and hears of it

    void WhenWoken() override;
};
