#pragma once

#include <string>

#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"

// The notifier's widget: a line, and below it a picture with an amount.
struct BonusNotify {
    Ref<SceneObject> instance;  // holds the others
    Ref<TextMesh> topText, bottomText;
    Ref<BaseSprite> bottomSprite;

    void SetDescription(const std::string& text) { topText->text = text; }
    void SetCount(const std::string& text) { bottomText->text = text; }
    void SetSprite(const std::string& picture) { bottomSprite->picture = picture; }
};
