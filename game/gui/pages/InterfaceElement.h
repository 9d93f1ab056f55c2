#pragma once

#include <string>

#include "engine/math/Quat.h"
#include "engine/objects/SceneObject.h"

class BaseSprite;
class TextMesh;

// The colour, text and size of an object, whether it shows a text, a sprite or nothing. MiscTools::GetSceneObjectInterfaceElement creates
// the right kind. This base class serves objects that show nothing themselves.
struct InterfaceElementBase {
    explicit InterfaceElementBase(Ref<SceneObject> object) : object(std::move(object)) {}
    virtual ~InterfaceElementBase() = default;

    const Ref<SceneObject>& GetSceneObject() const { return object; }
    Vec3 GetLocalPosition() const { return object->pose.position; }
    void SetLocalPosition(Vec3 position) { object->pose.position = position; }
    Quat GetLocalRotation() const { return object->pose.rotation; }
    void SetLocalRotation(Vec3 degrees) { object->pose.rotation = Quat::Euler(degrees); }
    Vec3 GetLocalScale() const { return object->pose.scale; }
    void SetLocalScale(Vec3 scale) { object->pose.scale = scale; }

    virtual Colour GetColor() const { return {}; }
    virtual void SetColor(Colour) {}
    virtual std::string GetText() const { return ""; }
    virtual void SetText(const std::string&) {}
    virtual Vec3 GetSize() const { return Vec3::One; }
    virtual void SetSize(Vec3) {}

private:
    Ref<SceneObject> object;
};
using ActivationScriptTransform = InterfaceElementBase;  // named like the two below

struct ActivationScriptTextLabel : InterfaceElementBase {
    explicit ActivationScriptTextLabel(const Ref<TextMesh>& textMesh);
    Colour GetColor() const override;
    void SetColor(Colour colour) override;
    std::string GetText() const override;
    void SetText(const std::string& text) override;

private:
    Ref<TextMesh> textMesh;
};

// A sprite's text is the name of its picture. Only sliced sprites have a size.
struct ActivationScriptSprite : InterfaceElementBase {
    explicit ActivationScriptSprite(const Ref<BaseSprite>& sprite);
    Colour GetColor() const override;
    void SetColor(Colour colour) override;
    std::string GetText() const override;
    void SetText(const std::string& name) override;  // an empty name keeps the picture
    Vec3 GetSize() const override;
    void SetSize(Vec3 size) override;

private:
    Ref<BaseSprite> sprite;
};
