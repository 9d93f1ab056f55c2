/*
 * Applies one flag to a button's item, objects and transparency. Activated(bool) stores the flag
 * and calls UseActivation only once the button has woken; a value set earlier takes effect in
 * WhenWoken.
 */
#include "game/gui/buttons/ActivatedUpDownButton.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/FlatRenderer.h"
#include "game/gui/tools/MiscToolsScene.h"

SCENE_CLASS(ActivatedUpDownButton, UpDownButton, activatedGO, disactivatedGO, activatedObjects, disactivatedObjects, objectsToChangeAlpha,
            objectsToHide, activeAlpha, inactiveAlpha, alwaysActiveUIItem, isActivated)

void ActivatedUpDownButton::WhenWoken() {
    UpDownButton::WhenWoken();
    isInited = true;
    UseActivation();
}

void ActivatedUpDownButton::Activated(bool on) {
    // std::exchange returns the old value, so setting the same state again does nothing.
    if (std::exchange(isActivated, on) != on && isInited) UseActivation();
}

void ActivatedUpDownButton::UseActivation() {
    if (item) item->Enabled(alwaysActiveUIItem || isActivated);
    // Otherwise it could stay visible when the button is switched during a press.
    if (downObject) downObject->Active(false);

    if (activatedGO) activatedGO->Active(isActivated);
    if (disactivatedGO) disactivatedGO->Active(!isActivated);
    MiscTools::SetObjectsActivity(activatedObjects, isActivated);
    MiscTools::SetObjectsActivity(disactivatedObjects, !isActivated);

    for (const auto& one : objectsToChangeAlpha) SetAlphaForAllWidgets(one, isActivated ? activeAlpha : inactiveAlpha);
    // These objects stay active and only become transparent. An object in both lists ends up with
    // alpha 0 while disabled, because this loop runs last.
    for (const auto& one : objectsToHide) SetAlphaForAllWidgets(one, isActivated ? activeAlpha : 0);
}

void ActivatedUpDownButton::SetAlphaForAllWidgets(const Ref<SceneObject>& object, float alpha) {
    if (!object) return;
    // Replaces each widget's alpha instead of scaling it, so a half transparent widget becomes
    // opaque at 1.
    for (const auto& widget : object->GetAll<FlatRenderer>()) widget->colour.a = alpha;
}
