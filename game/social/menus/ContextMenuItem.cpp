/*
 * Gives a menu row another text and another click action while the game runs, so one row can serve
 * several purposes.
 */
#include "game/social/menus/ContextMenuItem.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "game/foundation/tools/DT.h"
#include "game/link/texts/LabelLocalizationAgent.h"
#include "game/link/texts/Localizer.h"

SCENE_CLASS(ContextMenuItem, Component, textMesh, uiItem)

void ContextMenuItem::Label(const std::string& key) {
    textMesh->object.name = key;
    // With an unknown key the object is already renamed, but the old text stays.
    if (!Localizer::ContainsKey(key)) return DT::LogError("localization key {0} not found", key);
    textMesh->text = Localizer::GetText(key);
    if (const auto agent = textMesh->object.Get<LabelLocalizationAgent>()) agent->key = key;  // for the next change of language
}

void ContextMenuItem::ClickMethod(const std::string& name) {
    // A reference, so the change reaches the widget's own binding; only the operation is swapped,
    // the target stays.
    Binding& click = uiItem->click;
    click.operation = click.target->Class().FindOperation(name);
    if (!click.operation) DT::LogError("The owner of the menu row {0} has no operation {1}", object.name, name);
}
