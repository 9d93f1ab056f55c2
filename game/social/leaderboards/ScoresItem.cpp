/*
 * Holds what the rows of a leaderboard share: copying a template, the labels and the click.
 * Subclasses fill the row through the setters and supply OnClick. Place and name share one label,
 * so each is stored and the label is rebuilt from both when either changes.
 */
#include "game/social/leaderboards/ScoresItem.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "engine/widgets/LayoutBox.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/options/MiscToolsNumbers.h"
#include "game/social/leaderboards/ScoresItemCollision.h"

SCENE_CLASS(ScoresItem, Component, nameLabel, scoreLabel, colorNamePlace, colorName, collisionHandler, deltaParent, lblDelta)

Ref<SceneObject> ScoresItem::Copy(const Component& page, const Ref<SceneObject>& rowTemplate) {
    const auto row = rowTemplate->Copy(&page.object);
    // Drops the pose copied from the template, so that its offset doesn't shift the row.
    row->pose = {};
    return row;
}

float ScoresItem::HeightOf(const Ref<SceneObject>& rowOrTemplate) {
    return rowOrTemplate->Get<LayoutBox>()->area.height;
}

void ScoresItem::WhenWoken() {
    UiItem()->OnClick += {this, &ScoresItem::OnClick};
}

Ref<ClickableItem> ScoresItem::UiItem() const {
    return object.Get<ClickableItem>();
}

Ref<LayoutBox> ScoresItem::Layout() const {
    return object.Get<LayoutBox>();
}

void ScoresItem::Place(int value) {
    place = value;
    // Calls the virtual method, so a subclass's override runs too, with an empty name if none has
    // been set yet.
    UpdateNameLabel(shownName);
}

void ScoresItem::Score(std::optional<int> value) {
    score = value;
    // Without a value the label keeps its former text.
    if (score) scoreLabel->text = MiscTools::GetCultureSpecificFormatOfNumber(*score);
}

float ScoresItem::ScrollPosition() const {
    return std::clamp(scrollPosition, 0.f, 1.f);
}

void ScoresItem::UpdateNameLabel(const std::string& name) {
    shownName = name;
    // Place 3 and the name Ann give "3. Ann", with a colour code before each part.
    nameLabel->text = HelpTools::ToSprite2dColorFormatString(colorNamePlace) + MiscTools::GetCultureSpecificFormatOfNumber(place) + ". " +
                      HelpTools::ToSprite2dColorFormatString(colorName) + TextMesh::Plain(name);
}
