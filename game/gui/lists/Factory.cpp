#include "game/gui/lists/Factory.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/ObjectRenderer.h"
#include "engine/math/Maths.h"
#include "engine/widgets/LayoutBox.h"
#include "engine/widgets/ScrollableArea.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/gui/lists/FactoryClickableItem.h"

SCENE_CLASS(Factory, Component, template_, alignItemsByCenter, itemsParent, rows, cols, leftPadding, rightPadding, topPadding,
            bottomPadding, horizontalOffset, verticalOffset, scrollableArea, mainLayout, bottomSpriteRenderer, addItemHalfSizeXOffset,
            addItemHalfSizeYOffset)

Ref<IItem> Factory::CreateOne(const Ref<SceneObject>& from, const std::vector<std::any>& parameters) {
    if (!from) return {};
    const auto made = from->Copy(itemsParent);
    made->pose.position = {};
    const auto itsItems = made->GetAll<IItem>();
    if (itsItems.empty()) {
        DT::LogError(made, "A cell must have an IItem");
        return {};
    }

    const auto item = itsItems.back();  // a SpecialOffer that wraps the cell's own IItem comes after it
    items.push_back(item);
    item->Initialize(parameters);
    if (const auto clickable = made->Get<FactoryClickableItem>()) clickable->ScrollableArea(scrollableArea);
    if (!std::exchange(isInited, true)) itemSize = item->GetSize();
    itemsDic[item->GetUniqId()] = item;
    return item;
}

Ref<IItem> Factory::Create(const Ref<SceneObject>& customTemplate, const std::vector<std::any>& parameters) {
    const auto made = CreateOne(customTemplate ? customTemplate : template_, parameters);
    if (!made) return {};
    PlaceFrom(alignItemsByCenter ? 0 : items.size() - 1);  // a new cell moves the others in a centred row
    UpdateContentLength();
    return made;
}

void Factory::CreateAll(const std::vector<std::any>& data, OldCells oldCells, const ParamDict& common,
                        const std::vector<Ref<SceneObject>>& customTemplates) {
    if (oldCells == Replace && !items.empty()) DestroyAll();
    if (items.empty()) {
        for (size_t i = 0; i < data.size(); ++i) CreateOne(customTemplates.empty() ? template_ : customTemplates.at(i), {data[i], common});
        PlaceFrom(0);
        UpdateContentLength();
        return;
    }
    if (data.size() > items.size())
        DT::LogError(&object, "There are {0} data for the {1} cells of a list that is only filled anew", data.size(), items.size());
    for (size_t i = 0; i < std::min(data.size(), items.size()); ++i) items[i]->Initialize({data[i], common});
}

void Factory::DestroyAll() {
    for (const auto& item : items)
        if (item) item->MainTransform()->Destroy();
    items.clear();
    itemsDic.clear();
    UpdateContentLength();
}

void Factory::Remove(const Ref<IItem>& item) {
    if (std::erase(items, item) == 0) return;
    PlaceFrom(0);
    UpdateContentLength();
}

Ref<IItem> Factory::GetItemByUniqId(const std::string& id) {
    const auto found = itemsDic.find(id);
    return found == itemsDic.end() ? Ref<IItem>() : found->second;
}

int Factory::ContentRowCount() const {
    const int per = PerRow(), count = int(items.size());
    return per > 0 ? (count + per - 1) / per : 0;
}

int Factory::GetRowColItemsCount(int index) const {
    return std::clamp(int(items.size()) - index * PerRow(), 0, PerRow());
}

Factory::Place Factory::GetItemColAndRowByIndex(int index) const {
    const int along = index / PerRow(), across = index % PerRow();
    return IsVertical() ? Place{across, along} : Place{along, across};
}

Vec2 Factory::ItemAnchorSpecificOffset() const {
    return {addItemHalfSizeXOffset ? itemSize.x / 2 : 0, addItemHalfSizeYOffset ? itemSize.y / 2 : 0};
}

Vec3 Factory::GetPosByIndex(int index) {
    const auto [col, row] = GetItemColAndRowByIndex(index);
    const Vec2 step = itemSize + Vec2{horizontalOffset, verticalOffset}, half = ItemAnchorSpecificOffset();
    Vec3 place{leftPadding + half.x + step.x * float(col), -topPadding - half.y - step.y * float(row), 0};
    if (!alignItemsByCenter) return place;

    // The middle of a centred row or column is at 0, even if it is only partly filled. Here only cells whose origin isn't their centre need
    // the half size.
    const auto fromMiddle = [&](int cell, int line) { return float(cell) - float(GetRowColItemsCount(line) - 1) / 2; };
    if (IsVertical())
        place.x = step.x * fromMiddle(col, row) - half.x;
    else  // no list in the content is like this: the first row is the lowest, and the X flag decides here, too
        place.y = step.y * fromMiddle(row, col) - (addItemHalfSizeXOffset ? itemSize.y / 2 : 0);
    return place;
}

void Factory::PlaceFrom(size_t first) {
    for (size_t i = first; i < items.size(); ++i)
        if (items[i]) items[i]->MainTransform()->pose.position = GetPosByIndex(int(i));
}

void Factory::UpdateContentLength() {
    if (!scrollableArea) return;
    const auto count = float(ContentRowCount());
    scrollableArea->ContentLength(StartPadding() + EndPadding() + ItemLength() * count + Offset() * (count - 1));
}

float Factory::GetItemScroolProgressByIndex(int index) const {
    const auto [col, row] = GetItemColAndRowByIndex(index);
    const int last = ContentRowCount() - 1;
    return last > 0 ? float(IsVertical() ? row : col) / float(last) : 0;
}

void Factory::ScrollToItem(int index) {
    if (!scrollableArea->scrollBar) return DT::LogError("You want to scroll factory, but scrollableArea.scrollBar is not defined!");
    if (HelpTools::Approximately(scrollableArea->ContentLength(), 0))
        return DT::LogError("You want to scroll factory, but scrollableArea.ContentLength == 0. DEVISION BY ZERO.");
    const int last = std::max(0, int(items.size()) - 1);
    scrollableArea->scrollBar->Value(GetItemScroolProgressByIndex(std::clamp(index, 0, last)));
}

void Factory::ReshapeLayout() {
    if (mainLayout)
        ScreenBottom::StretchTo(bottomSpriteRenderer ? bottomSpriteRenderer->Bounds().max.y : ScreenBottom::Height(), *mainLayout);
}

void Factory::EachFrameLate() {
    if (mainLayout && screenBottom.HasMoved()) ReshapeLayout();
}
