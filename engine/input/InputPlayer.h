#pragma once

#include "engine/input/ControllerMap.h"
#include "engine/input/CustomController.h"
#include "engine/input/RawInput.h"

#include <memory>
#include <set>
#include <string>
#include <vector>

// Somebody who plays: his controls and what they ask for in this frame.
class InputPlayer {
public:
    int id = 0;
    std::string name;
    std::vector<InputBehavior> behaviors;

    // An unknown action is logged once and answered with false and 0.
    bool GetButton(const std::string& action) const;      // held
    bool GetButtonDown(const std::string& action) const;  // went down in this frame
    bool GetButtonUp(const std::string& action) const;
    float GetAxis(const std::string& action) const;  // -1 to 1

    CustomController* Controller(const std::string& tag);  // none when there is no such one

    // On all controllers, also in maps that are added later.
    void EnableMaps(const std::string& category, bool on = true);

    const std::vector<std::shared_ptr<ControllerMap>>& Maps() const { return maps; }
    std::shared_ptr<ControllerMap> FirstMap(ControllerType controller, int categoryId) const;
    void AddMap(std::shared_ptr<ControllerMap> map);
    void AddEmptyMap(ControllerType controller, int categoryId, int layoutId = 0);
    void ClearMaps(ControllerType controller, bool onlyUserAssignable);
    void LoadDefaultMaps(ControllerType controller);  // in place of those that the player may assign

    void Update();  // by the library, once a frame

private:
    std::vector<std::shared_ptr<ControllerMap>> maps;
    std::vector<CustomController> customControllers;
    std::set<int> enabledCategories;
    struct ActionState {
        float axis = 0;
        Press button;
    };
    std::vector<ActionState> states;  // by place of the action in the configuration
};
