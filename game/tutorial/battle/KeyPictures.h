#pragma once

#include <string>

#include "engine/objects/Tracked.h"

class BaseSprite;
class StretchImageByText;
class TextMesh;

// For lessons by keyboard: shows the keys to press at the end of the tutor's message, and makes room for them in its frame.
class KeyPictures {
public:
    Ref<StretchImageByText> imageStretcher;  // may be missing: then the picture stays where it is
    float sprXPadding = 20;
    Ref<BaseSprite> spr;

protected:
    ~KeyPictures() = default;
    virtual Ref<TextMesh> MessageLabel() = 0;

    void RememberMargin();
    void SetBtnsSprite(const std::string& spriteName) { SetBtnsSprite(spr, spriteName); }
    void SetBtnsSprite(const Ref<BaseSprite>& sprite, const std::string& spriteName);
    void HideBtnsSprite();

private:
    void Align(const std::string& text);

    float defaultAddToTextLength = 0;
};
