#pragma once

#include "engine/objects/Component.h"

class BoxCollider2D;
class ClickableItem;
class InterfaceMask;

// Spare: a button that guided steps can switch off and raise above the dark overlay.
class UIButton : public Component {
public:
    Ref<ClickableItem> uiItem;
    Ref<BoxCollider2D> boxCollider;
    Ref<InterfaceMask> depthMask;
};

// The same for something that can only be looked at.
class UIField : public Component {
public:
    Ref<InterfaceMask> depthmask;
};
