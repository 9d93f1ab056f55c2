#pragma once

#include "engine/input/InputConfiguration.h"
#include "engine/input/RawInput.h"
#include "engine/objects/Tracked.h"

#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

// A player's controllers, and the actions that they trigger in this frame.
class InputPlayer : public Tracked {
public:
    int id = 0;
    std::string name;
    std::vector<InputBehavior> behaviors;  // all are stored, but only the first one counts

    // For an action that doesn't exist, these log one warning and return false or 0.
    bool GetButton(const std::string& action) const;      // held
    bool GetButtonDown(const std::string& action) const;  // went down in this frame
    float GetAxis(const std::string& action) const;       // -1 to 1

    Ref<CustomController> GetCustomController(const std::string& tag) const;  // none if there isn't one

    // For all controllers, and also for maps that are added later.
    void SetMapsEnabled(bool on, const std::string& category);

    std::vector<Ref<ControllerMap>> Maps() const;
    Ref<ControllerMap> GetFirstMapInCategory(ControllerType controller, int categoryId) const;
    bool AddMapFromXml(const std::string& text);  // false when it can't be read
    void AddEmptyMap(ControllerType controller, int categoryId, int layoutId);
    void ClearMaps(ControllerType controller, bool userAssignableOnly);
    void LoadDefaultMaps(ControllerType controller);  // replaces all maps of this controller

    InputPlayer(int id, std::string name, const InputConfiguration& configuration);  // for InputMap,
    void Update();                                                                   // which calls this once a frame
    bool IsActive(ControllerType controller) const;  // something on it is pressed or moved; mouse movement alone doesn't count

private:
    struct ActionState {
        float axis = 0;
        Press button;
    };

    const ActionState& State(const std::string& action) const;
    bool IsUserAssignable(const ControllerMap& map) const;
    float ElementValue(const ControllerMap& map, const ActionElementMap& element) const;

    const InputConfiguration& configuration;
    std::vector<std::unique_ptr<ControllerMap>> maps;
    std::vector<std::unique_ptr<CustomController>> customControllers;
    std::set<int> enabledCategories;
    std::map<std::string, ActionState, std::less<>> states;
};
