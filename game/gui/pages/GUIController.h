#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "game/foundation/tools/DT.h"

class ClickableItem;
class ScrollableArea;

// Forwards clicks on the hangar's buttons (`click=Hangar2D#ButtonClick`) to whoever listens for that button's name. Listeners must register
// again each time the hangar is loaded.
class GUIController : public Component {
public:
    static inline Ref<GUIController> instance;
    static inline float halfScreenWidth = 960;  // half the width of InterfaceCamera::NativeSize

    void ButtonClick(Ref<ClickableItem> item);

    static void ListenButtonClick(const std::string& name, const Handler<std::string>& handler);
    static void RemoveButtonClickListener(const std::string& name, const Handler<std::string>& handler);

    // Scrolls an area one step towards `scrollValue`, 0 to 1. Call it each frame with the value that it last returned, until it returns -1.
    // Add 2 to the value to jump there at once.
    static float ScrollPanel(const Ref<ScrollableArea>& area, float scrollValue);

    // Returns `field` if the scene has set it, otherwise the object at that path. If there is none, logs an error and returns null.
    static Ref<SceneObject> CheckReferentObject(const Ref<SceneObject>& parent, const std::string& path, const Ref<SceneObject>& field);
    static std::vector<Ref<SceneObject>> CheckReferentObject(const Ref<SceneObject>& parent, const std::vector<std::string>& paths,
                                                             const std::vector<Ref<SceneObject>>& field);
    template <class T>
    static Ref<T> CheckReferentObject(const Ref<SceneObject>& parent, const std::string& path, const Ref<T>& field, bool verbose) {
        if (field) return field;
        const auto found = parent->Child(path);
        if (!found && verbose) DT::LogError("\"{0}\" not found!", path);
        if (!found) return {};
        const auto component = found->template Get<T>();
        if (!component) DT::LogError("Cannot find component \"{0}\" in \"{1}\"!", TypeName(typeid(T)), path);
        return component;
    }

    void WhenWoken() override;
    void WhenDestroyed() override;

    // Spare: nothing calls these.
    void ButtonClickUIItem(Ref<ClickableItem> item);
    static void ListenButtonClickUIItem(const std::string& name, const Handler<std::string, Ref<ClickableItem>>& handler);
    static inline Ref<GUIController> Instance() { return instance; }

private:
    static std::unordered_map<std::string, Event<std::string>> buttonClicks;
    static std::unordered_map<std::string, Event<std::string, Ref<ClickableItem>>> buttonClicksUIItem;
};
