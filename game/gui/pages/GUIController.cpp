/*
 * Passes the clicks that reach this component on to handlers registered under the clicked object's
 * name, and offers static helpers for scrolling an area and for finding scene objects. The handler
 * tables are static, so handlers can be registered without a controller at hand. They are emptied
 * when the controller is destroyed, which ends each registration.
 */
#include "game/gui/pages/GUIController.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/widgets/InterfaceCamera.h"
#include "engine/widgets/ScrollableArea.h"
#include "game/foundation/tools/HelpTools.h"

SCENE_CLASS(GUIController, Component, ButtonClick, ButtonClickUIItem)

static constexpr float scrollSpeed = 0.7f;  // share of the whole length per second

std::unordered_map<std::string, Event<std::string>> GUIController::buttonClicks;
std::unordered_map<std::string, Event<std::string, Ref<ClickableItem>>> GUIController::buttonClicksUIItem;

void GUIController::WhenWoken() {
    // The first controller keeps its place; a later one removes itself and leaves `instance` as it
    // is.
    if (instance) return Destroy();
    instance = this;
    halfScreenWidth = InterfaceCamera::NativeSize.x / 2;
}

void GUIController::WhenDestroyed() {
    if (instance && instance != this) return;  // a second controller, which WhenWoken has removed
    buttonClicks.clear();
    buttonClicksUIItem.clear();
}

// Buttons whose objects share a name share their handlers, too. A click on a name without an entry
// is ignored.
void GUIController::ButtonClick(Ref<ClickableItem> item) {
    if (const auto found = buttonClicks.find(item->object.name); found != buttonClicks.end()) found->second(found->first);
}

void GUIController::ButtonClickUIItem(Ref<ClickableItem> item) {
    if (const auto found = buttonClicksUIItem.find(item->object.name); found != buttonClicksUIItem.end()) found->second(found->first, item);
}

void GUIController::ListenButtonClick(const std::string& name, const Handler<std::string>& handler) {
    buttonClicks[name] += handler;
}

// Uses find, not [], so that removing an unknown handler doesn't create an empty entry.
void GUIController::RemoveButtonClickListener(const std::string& name, const Handler<std::string>& handler) {
    if (const auto found = buttonClicks.find(name); found != buttonClicks.end()) found->second -= handler;
}

void GUIController::ListenButtonClickUIItem(const std::string& name, const Handler<std::string, Ref<ClickableItem>>& handler) {
    buttonClicksUIItem[name] += handler;
}

float GUIController::ScrollPanel(const Ref<ScrollableArea>& area, float scrollValue) {
    if (scrollValue < 0) return scrollValue;
    const bool atOnce = scrollValue >= 2;
    const float target = atOnce ? scrollValue - 2 : scrollValue;
    area->Value(atOnce ? target : MoveTowards(area->Value(), target, Now::frameTime * scrollSpeed));
    // An area that can't scroll would never reach its target, so it counts as finished.
    return !area->Scrolls() || HelpTools::Approximately(area->Value(), target) ? -1 : target;
}

Ref<SceneObject> GUIController::CheckReferentObject(const Ref<SceneObject>& parent, const std::string& path,
                                                    const Ref<SceneObject>& field) {
    if (field) return field;
    const auto found = parent->Child(path);
    if (!found) DT::LogError("\"{0}\" not found!", path);
    return found;
}

// The result can be shorter than `paths`: objects that aren't found are logged and left out, so
// its indices needn't match.
std::vector<Ref<SceneObject>> GUIController::CheckReferentObject(const Ref<SceneObject>& parent, const std::vector<std::string>& paths,
                                                                 const std::vector<Ref<SceneObject>>& field) {
    if (!field.empty()) return field;
    std::vector<Ref<SceneObject>> found;
    for (const auto& path : paths)
        if (const auto one = CheckReferentObject(parent, path, Ref<SceneObject>())) found.push_back(one);
    return found;
}
