#pragma once

#include <vector>

#include "engine/base/Enum.h"
#include "engine/objects/Component.h"

class ObjectRenderer;

// Lines up sprites and texts in a row or column along a reference box, and again when the language changes. Hidden ones take up no room.
class Layout : public Component {
public:
    struct AlignItem {
        Ref<ObjectRenderer> objectToAlign;
        Ref<SceneObject> GetSceneObject() const;
        bool TakesRoom() const;
    };

    Ref<ObjectRenderer> alignOn;  // the reference box

    virtual void Align() = 0;
    virtual void SnapTo(float snapPos, const Ref<ObjectRenderer>& renderer) = 0;  // moves the renderer's left or lower edge there

    void WhenEnabled() override;
    void BeforeFirstFrame() override { Align(); }
    void WhenDisabled() override;

protected:
    bool HasReference() const;

private:
    void OnLanguageChanged() { Align(); }
    Routine AlignAtEndOfFrame();
};

class HorizontalLayout : public Layout {
public:
    INNER_ENUM(HorizontalPositions, Left, Center, Right)
    struct HorizontalAlignItem : AlignItem {
        float paddingLeft = 0, paddingRight = 0;
    };

    HorizontalPositions position = HorizontalPositions::Left;
    std::vector<HorizontalAlignItem> objectsToAlign;

    void Align() override;
    void SnapTo(float snapPos, const Ref<ObjectRenderer>& renderer) override;
};

// Spare: no scene has one. The first item is at the top, but an item's "top" padding lies below it, and its "bottom" padding above.
class VerticalLayout : public Layout {
public:
    INNER_ENUM(VerticalPositions, Top, Middle, Bottom)
    struct VerticalAlignItem : AlignItem {
        float paddingTop = 0, paddingBottom = 0;
    };

    VerticalPositions position = VerticalPositions::Top;
    std::vector<VerticalAlignItem> objectsToAlign;

    void Align() override;
    void SnapTo(float snapPos, const Ref<ObjectRenderer>& renderer) override;
};
