/*
 * Gives text meshes and sprites the same interface for colour, text and size, so callers needn't
 * know which they hold. Getters return neutral defaults when the widget is null, and setters then
 * do nothing.
 */
#include "game/gui/pages/InterfaceElement.h"

#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/tools/DT.h"

ActivationScriptTextLabel::ActivationScriptTextLabel(const Ref<TextMesh>& textMesh)
    : InterfaceElementBase(&textMesh->object), textMesh(textMesh) {}

Colour ActivationScriptTextLabel::GetColor() const {
    return textMesh ? textMesh->colour : Colour();
}

void ActivationScriptTextLabel::SetColor(Colour colour) {
    if (textMesh) textMesh->colour = colour;
}

std::string ActivationScriptTextLabel::GetText() const {
    return textMesh ? *textMesh->text : "";
}

void ActivationScriptTextLabel::SetText(const std::string& text) {
    if (textMesh) textMesh->text = text;
}

ActivationScriptSprite::ActivationScriptSprite(const Ref<BaseSprite>& sprite) : InterfaceElementBase(&sprite->object), sprite(sprite) {}

Colour ActivationScriptSprite::GetColor() const {
    return sprite ? sprite->colour : Colour();
}

void ActivationScriptSprite::SetColor(Colour colour) {
    if (sprite) sprite->colour = colour;
}

std::string ActivationScriptSprite::GetText() const {
    return sprite ? sprite->picture : "";
}

void ActivationScriptSprite::SetText(const std::string& name) {
    if (sprite && !name.empty()) sprite->picture = name;
}

// Returns null for a missing sprite silently, but logs an error for one of another type. Callers
// then skip the size.
static Ref<SlicedSprite> Sliced(const Ref<BaseSprite>& sprite) {
    const auto sliced = sprite.As<SlicedSprite>();
    if (sprite && !sliced) DT::LogError("Unsupported Sprite Type! You must assign needed action to {0}.", sprite->Class().name);
    return sliced;
}

// A sprite of 200 by 80 gives {200, 80, 1}. Depth has no meaning here, and SetSize ignores it.
Vec3 ActivationScriptSprite::GetSize() const {
    const auto sliced = Sliced(sprite);
    return sliced ? Vec3{sliced->dimensions.x, sliced->dimensions.y, 1} : Vec3::One;
}

void ActivationScriptSprite::SetSize(Vec3 size) {
    if (const auto sliced = Sliced(sprite)) sliced->dimensions = {size.x, size.y};
}
