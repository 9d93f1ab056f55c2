#pragma once

#include <vector>

#include "engine/base/Enum.h"
#include "engine/math/Pose.h"
#include "engine/objects/Component.h"

class LayoutBox;
class ObjectRenderer;

struct IAligner {
    virtual ~IAligner() = default;
    virtual void Align() = 0;
    virtual void AddItem(const Ref<ObjectRenderer>& renderer, float paddingBefore, float paddingAfter,
                         int position = -1) = 0;  // index in the row; -1: at the end
    virtual void AddItem(const Ref<LayoutBox>& layout, float paddingBefore, float paddingAfter, int position = -1) = 0;
    virtual std::vector<Ref<SceneObject>> GetItemsList() const = 0;
    virtual bool IsVertical() const = 0;
    virtual void Clear() = 0;
};

// A row or column that realigns itself when an item is shown or hidden, or when its text changes. Call Align after adding items.
class UniAligner : public Component, public IAligner {
public:
    INNER_ENUM(Positions, Left, Center, Right)  // in a column: top, middle, bottom

    struct UniAlignerItem {
        Ref<ObjectRenderer> objectToAlign;
        Ref<LayoutBox> layout;  // used if there is no renderer
        float paddingBefore = 0, paddingAfter = 0;

        Ref<SceneObject> GetSceneObject() const;
        Box Bounds() const;
    };

    Ref<ObjectRenderer> alignOn;  // the box that the row is aligned to
    Positions position = Positions::Left;
    bool isVertical = false;
    std::vector<UniAlignerItem> objectsToAlign;

    void Align() override;
    void AddItem(const Ref<ObjectRenderer>& renderer, float paddingBefore, float paddingAfter, int position = -1) override;
    void AddItem(const Ref<LayoutBox>& layout, float paddingBefore, float paddingAfter, int position = -1) override;
    std::vector<Ref<SceneObject>> GetItemsList() const override;
    bool IsVertical() const override { return isVertical; }
    void Clear() override { objectsToAlign.clear(); }

    void WhenEnabled() override { Align(); }
    void BeforeFirstFrame() override;

private:
    void Insert(UniAlignerItem item, int place);
    void Watch(const Ref<SceneObject>& object);
};
