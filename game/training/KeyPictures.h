#pragma once

#include <string>

#include "engine/objects/Tracked.h"

class BaseSprite;
class StretchImageByText;
class TextMesh;

// For keyboard lessons: shows pictures of the keys in a row after the tutor's message, and makes room for them in its frame.
class KeyPictures {
public:
    Ref<StretchImageByText> imageStretcher;  // if missing, the pictures stay where they are
    float sprXPadding = 20;
    Ref<BaseSprite> spr, sprAlt;  // two sets of keys that do the same; the second may be missing

protected:
    ~KeyPictures() = default;
    virtual Ref<TextMesh> MessageLabel() const = 0;

    void RememberMargin();  // call it before the first keys are shown
    void SetBtnsSprite(const std::string& spriteName) { SetBtnsSprite(spr, spriteName); }
    void SetBtnsSprite(const Ref<BaseSprite>& sprite, const std::string& spriteName);
    void HideBtnsSprite();  // call it after the message; the frame shrinks with the next message

private:
    void Align();

    float defaultAddToTextLength = 0;
};
