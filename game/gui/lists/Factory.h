#pragma once

#include <ranges>
#include <unordered_map>

#include "engine/objects/Component.h"
#include "game/gui/layout/ScreenBottom.h"
#include "game/gui/lists/IItem.h"
#include "game/gui/pages/ParamDict.h"

class LayoutBox;
class ObjectRenderer;
class ScrollableArea;

// Fills a list or grid with copies of a cell, one for each element of the data:
//     factory->CreateAll(offers, Factory::Replace, ParamDict().Add("page", Ref(this)));
class Factory : public Component {
public:
    Ref<SceneObject> template_;  // has an IItem
    bool alignItemsByCenter = false;
    Ref<SceneObject> itemsParent;
    int rows = 0, cols = 0;  // one of them is set: with `cols` the list grows downwards, with `rows` to the right
    float leftPadding = 0, rightPadding = 0, topPadding = 0, bottomPadding = 0;
    float horizontalOffset = 0, verticalOffset = 0;  // gaps between cells
    Ref<::ScrollableArea> scrollableArea;            // optional, like the next two
    Ref<LayoutBox> mainLayout;                       // its lower edge follows the screen's
    Ref<ObjectRenderer> bottomSpriteRenderer;        // a bar at the bottom; mainLayout ends above it
    // Set these for cells whose origin is their centre, not their upper left corner. In the direction that `alignItemsByCenter` centres, it
    // is the other way round.
    bool addItemHalfSizeXOffset = false, addItemHalfSizeYOffset = false;

    virtual Ref<IItem> Create(const Ref<SceneObject>& customTemplate, const std::vector<std::any>& parameters = {});
    Ref<IItem> Create(const std::vector<std::any>& parameters) { return Create(template_, parameters); }

    // What happens to existing cells. Refill gives them the new data, and creates cells only if there are none yet.
    enum OldCells { Replace, Refill };
    virtual void CreateAll(const std::vector<std::any>& data, OldCells oldCells, const ParamDict& common = {},
                           const std::vector<Ref<SceneObject>>& customTemplates = {});
    template <std::ranges::input_range List>
    void CreateAll(const List& data, OldCells oldCells, const ParamDict& common = {}) {
        std::vector<std::any> any;
        for (const auto& datum : data) any.emplace_back(datum);
        CreateAll(any, oldCells, common);
    }
    void DestroyAll();
    void Remove(const Ref<IItem>& item);  // closes the gap of a cell that destroys itself

    const std::vector<Ref<IItem>>& Items() const { return items; }
    virtual Ref<IItem> GetItemByUniqId(const std::string& id);
    Ref<IItem> GetItemByUniqId(int id) { return GetItemByUniqId(std::to_string(id)); }

    virtual Vec3 GetPosByIndex(int index);
    float GetItemScroolProgressByIndex(int index) const;  // 0..1
    void ScrollToItem(int index);

    const Ref<::ScrollableArea>& ScrollableArea() const { return scrollableArea; }
    virtual Ref<SceneObject> Parent() const { return itemsParent; }
    virtual bool IsVertical() const { return cols > 0; }

    struct Place {
        int col, row;
    };
    Place GetItemColAndRowByIndex(int index) const;
    int ContentRowCount() const;               // columns if the list grows to the right
    int GetRowColItemsCount(int index) const;  // cells in this row or column
    float ItemLength() const { return IsVertical() ? itemSize.y : itemSize.x; }
    float StartPadding() const { return IsVertical() ? topPadding : leftPadding; }
    float EndPadding() const { return IsVertical() ? bottomPadding : rightPadding; }
    float Offset() const { return IsVertical() ? verticalOffset : horizontalOffset; }
    Vec2 ItemAnchorSpecificOffset() const;

    void BeforeFirstFrame() override { ReshapeLayout(); }
    void EachFrameLate() override;

    // Spare: nothing calls these.
    virtual Ref<SceneObject> CommonTemplate() const { return template_; }
    virtual Ref<LayoutBox> MainLayout() const { return mainLayout; }

private:
    Ref<IItem> CreateOne(const Ref<SceneObject>& from, const std::vector<std::any>& parameters);
    int PerRow() const { return IsVertical() ? cols : rows; }
    void PlaceFrom(size_t first);
    void UpdateContentLength();
    void ReshapeLayout();

    bool isInited = false;  // the first cell has set itemSize
    Vec2 itemSize;
    ScreenBottom screenBottom;
    std::vector<Ref<IItem>> items;
    std::unordered_map<std::string, Ref<IItem>> itemsDic;
};
