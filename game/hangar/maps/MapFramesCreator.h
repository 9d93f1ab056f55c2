#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"

class MapSelector;
class ScrollableArea;
class ToggleButtonGroup;

// Makes the frames of the page of maps, and keeps its buttons of game modes. Its object bears the group of the frames' toggles.
class MapFramesCreator : public Component {
public:
    static constexpr const char* PAGE = "MapSelection";
    static inline Ref<MapFramesCreator> Instance;

    static std::vector<Ref<MapSelector>> MapSelectionFrames();  // from left to right

    Ref<SceneObject> mapSelectionFrameTemplate;  // bears a MapSelector
    Ref<SceneObject> mapsContainer, firstFramePos;
    float mapFramesOffset = 560;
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
