#pragma once

#include "engine/objects/Component.h"

class BaseSprite;
class TextMesh;

// Spare: the text and picture of a button, for code that fills it in.
class UpDownBtnContent : public Component {
public:
    Ref<TextMesh> txtLbl;
    Ref<BaseSprite> spr;
};
