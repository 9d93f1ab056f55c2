#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"

class ActivatedUpDownButton;
class BaseSprite;
class ClickableItem;
class TextMesh;
class ToggleButton;
class WaitingIndicatorBase;
enum class MapId;
struct MapInfo;

// The frame of a map: its picture, and what a battle there costs or why it is locked.
class MapSelector : public Component {
public:
    // All of these are optional.
    std::vector<Ref<TextMesh>> mapNameLabels;
    std::vector<Ref<BaseSprite>> mapPreviewSprites;
    Ref<SceneObject> locker;
    Ref<ActivatedUpDownButton> disablerScript;  // a button; while it is disabled, touches reach the strip of maps behind it
    Ref<SceneObject> mapLevelWrapper, fuelRequiredWrapper, playersCountWrapper;
    Ref<TextMesh> lblMapAvailabilityLevel, lblFuelRequired, lblPlayersCount;
    bool setTo_lblMapAvailabilityLevel_OnlyMapLevel = false;  // "5" instead of the whole sentence
    Ref<WaitingIndicatorBase> waitingIndicator;

    Ref<ClickableItem> UiItem;  // on its own object, like the next
    Ref<ToggleButton> UiToggleButton;
    ::MapId MapId{};
    int MapLevel = 0, FuelRequired = 0;
    bool IsMapEnabledOnTheServer = false;

    bool IsPlayerLevelEnoughToPlayThisMap() const;
    bool IsMapAvailableForPlay() const { return IsMapEnabledOnTheServer && IsPlayerLevelEnoughToPlayThisMap(); }

    void Init(Vec3 place, const MapInfo& map);
    void SetLocker();
    void SetPlayersCount(int count, bool showWaitingIndicator);

    void WhenWoken() override;

private:
    void OnClick(Ref<ClickableItem> item);
    std::string WhyLocked() const;
};
