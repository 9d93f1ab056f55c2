#pragma once

#include <optional>

#include "engine/objects/SceneObject.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/hud/chat/BattleChatPanelItemData.h"
#include "game/hud/panels/UsedConsumableData.h"

class ActivationScript;
class Avatar;
class GroupAlpha;
class ProgressBar;
class SlicedSprite;
class VehicleController;

// The nameplate above another vehicle: name and armour, and for a moment its player's chat commands and consumables, and the damage that
// the local player has done to it.
class TankIndicator : public Component {
public:
    // ---- What its template sets
    Ref<SceneObject> wrapper;               // everything that is scaled and hidden
    Ref<SceneObject> wrapperTankIndicator;  // placed above the vehicle
    Ref<SceneObject> wrapperPopupDamage;    // placed at the vehicle's gun
    Ref<GroupAlpha> paleness;               // the opacity, despite the name, of the part above the vehicle; may be missing
    float minScaleRatio = 0.5f;             // the smallest scale, for distant vehicles
    float lift = 0;                         // interface units that the nameplate is moved up, whatever the distance
    float pixelsIndicatorUpToPer1000M = 5;  // interface units, not pixels: moved up by so much more for each 1000 m of distance

    Ref<ProgressBar> progressBar;
    Colour friendProgressbarBgColor, friendProgressbarFillerColor, enemyProgressbarBgColor, enemyProgressbarFillerColor;
    Ref<SlicedSprite> background;           // behind name and bar, as wide as the longer one; may be missing
    Ref<ActivationScript> conditionHelper;  // if set, replaces the four colours: state 0 for a friend, 1 for an enemy

    Ref<TextMesh> playerName, clanName;
    Ref<SceneObject> clanNameWrapper;  // if not set, the label's own object
    Ref<BaseSprite> sprFlag;
    Ref<Avatar> avatar;
    Ref<BaseSprite> sprKillerAim;  // after the name of whoever last destroyed the player's vehicle
    Ref<SceneObject> awardGroup;   // shown for the leader of the gold rush
    Ref<TextMesh> lblAward;

    Ref<SceneObject> chatMessageWrapper, usedConsumableWrapper;  // may be missing in editions without chat commands or consumables
    Ref<TextMesh> chatMessage;
    Ref<BaseSprite> usedConsumableSprite;
    bool useConsumableSpritesWithFrame = true;

    // The damage that the player has done: a number that rises. It is largest at popupDamageAnimationScalingExtremum, and fades from
    // dissolutionMoment on; both are fractions of popupDamageAnimationTime (seconds).
    Ref<TextMesh> lblPopupDamage;
    float popupDamageAnimationTime = 1, popupDamageAnimationDistance = 75;
    float popupDamageAnimationMaxScale = 1.5f, popupDamageAnimationScalingExtremum = 0.4f, dissolutionMoment = 0.5f;
    float popupDamageAnimationMaxScaleDamageAffected = 1.5f, maxPossibleDamage = 340;  // its largest scale for so much damage

    // ---- What it shows
    Ref<VehicleController> Vehicle;

    void Init();
    void UpdateElements();
    bool Hidden() const { return hidden; }
    void Hidden(bool value);
    int Award() const { return award; }
    void Award(int value);
    bool IsOffenderForMain() const { return sprKillerAim->object.Active(); }
    void IsOffenderForMain(bool value) { sprKillerAim->object.Active(value); }
    void RedrawHealthBar(int newValue);
    void AnimateLblPopupDamage(int damage);  // new damage replaces the number that is shown
    void SetupChatMessage(const BattleChatPanelItemData& data);
    void SetupUsedConsumable(const UsedConsumableData& data);

    float Depth() const { return depth; }                     // metres in front of the camera
    const Box& NameOnScreen() const { return nameOnScreen; }  // where it was last placed; empty when out of view
    void SortingOrder(int order);                             // higher ones are drawn on top
    void Fade(bool isCovered);                                // call each frame: fades out while its name is covered, otherwise in

    void EachFrameLate() override;
    void WhenDisabled() override { HidePopup(); }

    static constexpr int frameOrder = 1;  // after the camera has moved

private:
    void OnFlagSettingsChanged(int playerId);
    void ShowSide();
    void ShowFlagAndAvatar();
    void Place();
    void LookForRock(Vec3 place);
    bool ArePopupSettingsValid() const;
    Routine PopUp();
    void HidePopup();

    bool isInited = false, hidden = false;
    int award = 0;
    Vec3 playerNameDefPos;
    float leastBackground = 0;   // the background's width in the template
    Box nameArea, nameOnScreen;  // nameArea is relative to the label
    float depth = 0;
    int sortingOrder = 0;
    bool isBehindRock = false;
    double nextLook = 0;
    std::optional<BattleChatPanelItemData> chatMessageData;
    std::optional<UsedConsumableData> usedConsumableData;

    bool usePopupDamageAnimation = false;
    int popupDamageValue = 0;
    Vec3 lblPopupDamageStartPos;
    float lblPopupDamageStartScale = 1;
    Routine popupDamageLabelAnimationRoutine;
};
