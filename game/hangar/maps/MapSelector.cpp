#include "game/hangar/maps/MapSelector.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "engine/widgets/ToggleButton.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/gui/pictures/AtlasesManager.h"
#include "game/gui/tools/MiscToolsScene.h"
#include "game/gui/windows/WaitingIndicatorBase.h"
#include "game/hangar/maps/MapSelectionScrollbar.h"
#include "game/link/catalogue/MapId.h"
#include "game/link/catalogue/MapInfo.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/texts/LabelLocalizationAgent.h"
#include "game/link/texts/Localizer.h"

SCENE_CLASS(MapSelector, Component, mapNameLabels, mapPreviewSprites, locker, disablerScript, mapLevelWrapper, fuelRequiredWrapper,
            playersCountWrapper, lblMapAvailabilityLevel, lblFuelRequired, lblPlayersCount, setTo_lblMapAvailabilityLevel_OnlyMapLevel,
            waitingIndicator)

using MiscTools::SetObjectsActivity;

void MapSelector::WhenWoken() {
    SetObjectsActivity({playersCountWrapper}, false);
    Dispatcher::Subscribe(EventId::OnLanguageChange, this, &MapSelector::SetLocker);
    if (UiItem) SetLocker();  // the language may have changed since Init wrote the texts
}

void MapSelector::Init(Vec3 place, const MapInfo& map) {
    UiItem = object.Get<ClickableItem>();
    UiToggleButton = object.Get<ToggleButton>();
    object.pose.position = {place.x, place.y, object.pose.position.z};
    object.name = ToString(map.id);
    MapId = map.id;
    MapLevel = map.mapLevel;
    FuelRequired = map.fuelRequired;
    IsMapEnabledOnTheServer = map.isEnabled;

    // A label's name is the key of its text.
    for (const auto& label : mapNameLabels) {
        if (!label) continue;
        label->object.name = object.name;
        if (!label->object.Get<LabelLocalizationAgent>()) label->object.Add<LabelLocalizationAgent>();
    }
    for (const auto& preview : mapPreviewSprites) {
        if (!preview || MapId == ::MapId::random_map) continue;  // not a map itself: keep the template's picture
        preview->collection = AtlasesManager::GetAtlasDataById(AtlasId::SplashScreens);
        preview->picture = "Map_Selection_" + object.name;
    }
    SetLocker();
}

bool MapSelector::IsPlayerLevelEnoughToPlayThisMap() const {
    return ProfileInfo::Level() >= MapLevel;
}

void MapSelector::SetLocker() {
    const bool isOpen = IsMapAvailableForPlay();
    if (disablerScript) disablerScript->Activated(isOpen);
    SetObjectsActivity({locker, mapLevelWrapper}, !isOpen);
    SetObjectsActivity({fuelRequiredWrapper}, isOpen);

    UiItem->OnClick -= {this, &MapSelector::OnClick};
    if (isOpen) UiItem->OnClick += {this, &MapSelector::OnClick};
    if (isOpen && lblFuelRequired) lblFuelRequired->text = std::to_string(FuelRequired);
    if (!isOpen && lblMapAvailabilityLevel) lblMapAvailabilityLevel->text = WhyLocked();
}

std::string MapSelector::WhyLocked() const {
    if (!IsMapEnabledOnTheServer) return Localizer::GetText("lblMapSoon");
    const std::string level = std::to_string(MapLevel);
    return setTo_lblMapAvailabilityLevel_OnlyMapLevel ? level : Localizer::GetText("lblMapAvailabilityLevel", {level});
}

void MapSelector::SetPlayersCount(int count, bool showWaitingIndicator) {
    const bool hasCount = IsMapAvailableForPlay() && MapId != ::MapId::random_map;
    SetObjectsActivity({playersCountWrapper}, hasCount);
    if (!hasCount) return;
    if (lblPlayersCount) lblPlayersCount->text = showWaitingIndicator ? "" : std::to_string(count);
    if (waitingIndicator) waitingIndicator->SetActive(showWaitingIndicator);
}

void MapSelector::OnClick(Ref<ClickableItem> item) {
    MapSelectionScrollbar::Instance->SelectedItemToCenter(item);
}
