#pragma once

#include "engine/objects/Component.h"

class BaseSprite;
class TextMesh;

// Text and picture of a button, for whoever fills it.
class UpDownBtnContent : public Component {
public:
    Ref<TextMesh> txtLbl;
    Ref<BaseSprite> spr;
};
