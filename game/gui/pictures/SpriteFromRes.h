#pragma once

#include <string>

#include "engine/objects/Component.h"

class BaseSprite;
class CameraAnchor;
class SpriteFromTexture;
class TextMesh;

// A large picture from its own file, kept in memory only while it is visible.
class SpriteFromRes : public Component {
public:
    std::string texName;
    Ref<TextMesh> sprName;  // spare: no template sets it. Its text names the picture of a vehicle's card
    Ref<SpriteFromTexture> sprFromTex;
    Ref<CameraAnchor> controlledAnchor;  // optional; gets the interface's camera if it has none
    bool isCrossProjectTexture = false;  // the picture is shared by all editions
    bool useQualityDependentTextures = true;

    bool HasTexture(const std::string& name) const;  // rejects paths to other folders because the name may come from outside
    void SetTexture(std::string name);

    void WhenEnabled() override;
    void WhenDisabled() override;

    // Spare: nothing calls these.
    void SetTexture(const std::string& name, float x, float y);
    void SetTextureDimensions(float x, float y);  // only for a sliced sprite
    const Ref<BaseSprite>& Sprite() const { return sprite; }
    void Sprite(Ref<BaseSprite> other) { sprite = std::move(other); }

private:
    void Init();
    std::string PathOf(const std::string& name) const;

    Ref<BaseSprite> sprite;
    bool isInited = false;
};
