#include "game/hangar/maps/MapFramesCreator.h"

#include "engine/data/SceneClass.h"
#include "engine/widgets/ToggleButtonGroup.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/hangar/maps/MapSelectionScrollbar.h"
#include "game/hangar/maps/MapSelector.h"
#include "game/hangar/pages/HangarController.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/MapId.h"
#include "game/link/catalogue/MapInfo.h"
#include "game/link/profile/GameDataModes.h"

SCENE_CLASS(MapFramesCreator, Component, mapSelectionFrameTemplate, mapsContainer, firstFramePos, mapFramesOffset, modeButtonGroup)

void MapFramesCreator::WhenWoken() {
    Instance = this;
    toggleBtnGroup = object.Get<ToggleButtonGroup>();
    Dispatcher::Subscribe(EventId::AfterHangarInit, this, &MapFramesCreator::SetMapsList);
    Dispatcher::Subscribe(EventId::PlayerLevelChanged, this, &MapFramesCreator::OnPlayerLevelChanged);
    Dispatcher::Subscribe(EventId::GameModeChanged, this, &MapFramesCreator::OnGameModeChanged);
    modeButtonGroup->OnChange += {this, &MapFramesCreator::OnModeButtonChosen};
    UpdateGameModeButtons();
}

// ---- Maps

std::vector<Ref<MapSelector>> MapFramesCreator::MapSelectionFrames() {
    return Instance ? Instance->mapSelectionFrames : std::vector<Ref<MapSelector>>();
}

void MapFramesCreator::OnPlayerLevelChanged() {
    if (HangarController::IsReady()) SetMapsList();
}

void MapFramesCreator::SetMapsList() {
    // 1. Offer the random map only if there are several maps to choose from.
    std::vector<Shared<MapInfo>> maps;
    for (const auto& [id, map] : GameData::allMapsDic)
        if (id != MapId::random_map || GameData::availableMapsDic.size() > 1) maps.push_back(map);
    std::ranges::stable_sort(maps, {}, [](const auto& map) { return map->order; });

    // 2. Replace the old frames.
    for (const auto& frame : std::exchange(mapSelectionFrames, {})) frame->object.Destroy();
    std::vector<Ref<ToggleButton>> toggles;
    for (const auto& map : maps) {
        const auto frame = mapSelectionFrameTemplate->Copy(mapsContainer)->Get<MapSelector>();
        frame->Init(firstFramePos->pose.position + Vec3{mapFramesOffset * float(toggles.size()), 0, 0}, *map);
        mapSelectionFrames.push_back(frame);
        toggles.push_back(frame->UiToggleButton);
    }
    toggleBtnGroup->Buttons(toggles);
    if (MapSelectionScrollbar::Instance) MapSelectionScrollbar::Instance->FramesChanged();
}

// ---- Modes

// The first GameMode is Unknown, which has no button.
static GameData::GameMode ModeOfButton(int index) {
    return static_cast<GameData::GameMode>(index + 1);
}

void MapFramesCreator::OnGameModeChanged() {
    modeButtonGroup->SelectedIndex(std::max(int(GameData::Mode()) - 1, 0));
    UpdateGameModeButtons();
}

void MapFramesCreator::OnModeButtonChosen() {
    if (const auto mode = ModeOfButton(modeButtonGroup->SelectedIndex()); !GameData::IsMode(mode)) GameData::Mode(mode);
}

void MapFramesCreator::UpdateGameModeButtons() {
    if (GameData::gameModes.empty()) return;
    int shown = 0;
    for (int i = 0; i < std::ssize(modeButtonGroup->buttons); ++i) {
        const bool isAllowed = std::ranges::count(GameData::gameModes, ModeOfButton(i)) > 0;
        modeButtonGroup->buttons[i]->object.Active(isAllowed);
        shown += isAllowed;
    }
    modeButtonGroup->object.Active(shown > 1);
}
