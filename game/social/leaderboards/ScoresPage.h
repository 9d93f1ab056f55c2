#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "game/foundation/tools/Json.h"
#include "game/foundation/tools/OrderedMap.h"

class ScoresItem;
class ScoresMenuBehaviour;
class ScrollableArea;

// One leaderboard: rows listed downwards from its object's position, as the content of a scroll area.
class ScoresPage : public Component {
public:
    static inline bool IsScrolling = false;  // a finger is on some page's list, so the hangar's camera doesn't follow it

    template <class Kind>
    static Ref<ScoresPage> Create(const std::string& key, Ref<ScrollableArea> area, Ref<SceneObject> rowTemplate,
                                  Ref<ScoresMenuBehaviour> menu) {
        const Ref<ScoresPage> page = CreateObject(key, area)->Add<Kind>();
        page->scrollArea = area;
        page->scoresItemTemplate = rowTemplate;
        page->scoresMenuBehaviour = menu;
        page->Init();
        return page;
    }

    Ref<ScrollableArea> scrollArea;
    std::string PlaceKey;                  // area of the board, such as "world" or "clans"; empty for friends
    bool scrollToHighlightedItem = false;  // in the next frame

    virtual void AddItem(const Json& row) = 0;
    virtual Ref<ScoresItem> Reposition();  // call it after adding rows; returns the player's own row, if it is here
    virtual void Clear();

    const Ref<ScoresItem>& HighlightedItem() const { return highlightedItem; }
    const OrderedMap<int, Ref<ScoresItem>>& PageItems() const { return pageItems; }  // by player or clan id, in the order they were added
    const Ref<SceneObject>& ScoresItemTemplate() const { return scoresItemTemplate; }
    float ContentLength() const { return contentLength; }
    float ItemHeight() const { return itemHeight; }

    void BeforeFirstFrame() override;
    void EachFrame() override;
    void WhenDestroyed() override { IsScrolling = false; }

protected:
    virtual void Init();
    void Store(int id, const Ref<ScoresItem>& item);
    void PlaceBelowRows(const Ref<SceneObject>& lastRow);  // for a row without a place on the board; call it after Reposition

    Ref<SceneObject> scoresItemTemplate;
    Ref<ScoresMenuBehaviour> scoresMenuBehaviour;

private:
    static Ref<SceneObject> CreateObject(const std::string& key, const Ref<ScrollableArea>& area);

    OrderedMap<int, Ref<ScoresItem>> pageItems;
    Ref<ScoresItem> highlightedItem;
    float contentLength = 0, itemHeight = 0;
};
