#pragma once

#include <string>

#include "engine/objects/Component.h"

class BaseSprite;
class CameraAnchor;
class SpriteFromTexture;
class TextMesh;

// A large picture of its own, in memory only while it is shown.
class SpriteFromRes : public Component {
public:
    std::string texName;
    Ref<TextMesh> sprName;  // on a vehicle's card: its text is the picture's name, or "info" until it is filled in
    Ref<SpriteFromTexture> sprFromTex;
    Ref<CameraAnchor> controlledAnchor;  // may be missing; without a camera it gets that of the interface
    bool isCrossProjectTexture = false;  // one that all editions share
    bool useQualityDependentTextures = true;

    bool HasTexture(const std::string& name) const;  // false for a path into another folder: the name may come from outside
    void SetTexture(std::string name);

    void WhenEnabled() override;
    void WhenDisabled() override;

    // Spare: nothing calls these.
    void SetTexture(const std::string& name, float x, float y);
    void SetTextureDimensions(float x, float y);  // of a sliced sprite
    const Ref<BaseSprite>& Sprite() const { return sprite; }
    void Sprite(Ref<BaseSprite> other) { sprite = std::move(other); }

private:
    void Init();
    std::string PathOf(const std::string& name) const;

    Ref<BaseSprite> sprite;
    bool isInited = false;
};
