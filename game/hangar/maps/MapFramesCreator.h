#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"

class MapSelector;
class ScrollableArea;
class ToggleButtonGroup;

// Creates the frames of the map page and updates its buttons for game modes. Its object has the frames' toggle group.
class MapFramesCreator : public Component {
public:
    static constexpr const char* PAGE = "MapSelection";
    static inline Ref<MapFramesCreator> Instance;

    static std::vector<Ref<MapSelector>> MapSelectionFrames();  // from left to right

    Ref<SceneObject> mapSelectionFrameTemplate;  // has a MapSelector
    Ref<SceneObject> mapsContainer, firstFramePos;
    float mapFramesOffset = 560;             // from frame to frame
    Ref<ToggleButtonGroup> modeButtonGroup;  // in the order of GameMode, without Unknown

    void SetMapsList();

    void WhenWoken() override;

private:
    void OnPlayerLevelChanged();
    void OnGameModeChanged();
    void OnModeButtonChosen();
    void UpdateGameModeButtons();

    std::vector<Ref<MapSelector>> mapSelectionFrames;
    Ref<ToggleButtonGroup> toggleBtnGroup;
};
