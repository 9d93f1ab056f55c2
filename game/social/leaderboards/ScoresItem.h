#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "game/social/leaderboards/ICanHazScore.h"

class ClickableItem;
class LayoutBox;
class ScoresItemCollision;
class TextMesh;

// A leaderboard row. Its object's origin is the middle of the upper edge. Rows are filled while their page is hidden, so before WhenWoken.
class ScoresItem : public Component, public ICanHazScore {
public:
    template <class Kind>
    static Ref<Kind> Create(const Component& page, const Ref<SceneObject>& rowTemplate) {
        return Copy(page, rowTemplate)->Get<Kind>();
    }
    static float HeightOf(const Ref<SceneObject>& rowOrTemplate);

    Ref<TextMesh> nameLabel, scoreLabel;
    Colour colorNamePlace, colorName;           // of the place before the name, and of the name
    Ref<ScoresItemCollision> collisionHandler;  // reports the rows that a climbing row passes
    Ref<SceneObject> deltaParent;               // shown while the row climbs
    Ref<TextMesh> lblDelta;

    int Place() const { return place; }  // counts from 1; 0 until the page assigns one
    void Place(int value);
    std::optional<int> Score() const override { return score; }
    void Score(std::optional<int> value) override;
    float ScrollPosition() const;  // the scroll area's value that centres this row
    void ScrollPosition(float value) { scrollPosition = value; }
    virtual bool IsHighlightedItem() const { return false; }  // it belongs to the player or their clan
    virtual void UpdateNameLabel(const std::string& name);
    Ref<ClickableItem> UiItem() const;
    Ref<LayoutBox> Layout() const;

    void WhenWoken() override;

protected:
    virtual void OnClick() = 0;

private:
    static Ref<SceneObject> Copy(const Component& page, const Ref<SceneObject>& rowTemplate);

    std::string shownName;
    int place = 0;
    std::optional<int> score;
    float scrollPosition = 0;
};
