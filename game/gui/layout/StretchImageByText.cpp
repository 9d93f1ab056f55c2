#include "game/gui/layout/StretchImageByText.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Device.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/BoxCollider2D.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/HelpTools.h"

SCENE_CLASS(StretchImageByText, Component, addToTextLength, addToTextHeight, dontStretchHeight, boxCollider)

using HelpTools::Approximately;

void StretchImageByText::WhenWoken() {
    textMesh = object.Get<TextMesh>();
    if (const auto child = object.Child("sprFrame")) frame = child->Get<SlicedSprite>();
    if (Device::DebugBuild() && textMesh && frame && ShareOf(textMesh->anchor) != ShareOf(frame->anchor))
        DT::LogError("You must setup the same anchor on the text and frame! Cur values: text.anchor = {0}, frame.anchor = {1}",
                     textMesh->anchor, frame->anchor);
    if (textMesh) textMesh->text.changed += {this, &StretchImageByText::StretchImage};
    if (!frame || !boxCollider) return;
    frameInitialSize = frame->dimensions;
    colliderCentre = boxCollider->centre;
    colliderSize = boxCollider->size;
}

void StretchImageByText::StretchImage() {
    if (!textMesh) return DT::LogError("Object {0}. TextMesh not found on this object! ", object.Path());
    if (!frame) return DT::LogError("Label {0}. Image to stretch not found! ", object.Path());
    if (!object.Shown()) return;

    frame->object.Active(!textMesh->text->empty());
    if (Approximately(frame->scale.x, 0) || Approximately(frame->scale.y, 0)) {
        frame->dimensions = {};
        return DT::LogError("StretchImageByText. Some scale is 0 in object {0}. Hiding frame...", frame->object.Path());
    }
    const Rect text = textMesh->EstimatedBounds(textMesh->text);
    frame->dimensions.x = std::ceil(text.width / std::abs(frame->scale.x) + addToTextLength);
    if (!dontStretchHeight) frame->dimensions.y = std::ceil(text.height / std::abs(frame->scale.y) + addToTextHeight);
    if (boxCollider && frame->object.Active()) StretchCollider();
}

// Resizes the collider with the frame. A collider that isn't centred on the object keeps one edge at the object's origin.
void StretchImageByText::StretchCollider() {
    const auto factor = [](float now, float initial) { return Approximately(now, 0) || Approximately(initial, 0) ? 1 : now / initial; };
    const auto centre = [](float size, float initial) { return Approximately(initial, 0) ? 0 : std::copysign(size / 2, initial); };
    const Vec2 size{colliderSize.x * factor(frame->dimensions.x, frameInitialSize.x),
                    colliderSize.y * factor(frame->dimensions.y, frameInitialSize.y)};
    boxCollider->size = {size.x, size.y, colliderSize.z};
    boxCollider->centre = {centre(size.x, colliderCentre.x), centre(size.y, colliderCentre.y), colliderCentre.z};
}
