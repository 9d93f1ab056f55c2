#pragma once

#include <optional>

#include "engine/objects/SceneObject.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/battle/chat/BattleChatPanelItemData.h"
#include "game/hud/panels/UsedConsumableData.h"

class ActivationScript;
class Avatar;
class GroupAlpha;
class ProgressBar;
class SlicedSprite;
class VehicleController;

// The nameplate over another player's vehicle: who he is, his armour, and for a moment what he says, uses and suffers.
class TankIndicator : public Component {
public:
    // ---- What its template sets
    Ref<SceneObject> wrapper;               // all that scales and hides
    Ref<SceneObject> wrapperTankIndicator;  // stands over the vehicle
    Ref<SceneObject> wrapperPopupDamage;    // stands at its gun
    Ref<GroupAlpha> paleness;               // of what stands over the vehicle; may be missing
    float minScaleRatio = 0.5f;
    float lift = 0;  // interface units by which the plate stands higher at any distance
    float pixelsIndicatorUpToPer1000M = 5;

    Ref<ProgressBar> progressBar;
    Colour friendProgressbarBgColor, friendProgressbarFillerColor, enemyProgressbarBgColor, enemyProgressbarFillerColor;
    Ref<SlicedSprite> background;           // behind name and bar, as wide as the longer one; may be missing
    Ref<ActivationScript> conditionHelper;  // in place of these colours: state 0 for a friend, 1 for an enemy

    Ref<TextMesh> playerName, clanName;
    Ref<SceneObject> clanNameWrapper;  // none: the label's own object
    Ref<BaseSprite> sprFlag;
    Ref<Avatar> avatar;
    Ref<BaseSprite> sprKillerAim;  // after the name of the one who destroyed the player last
    Ref<SceneObject> awardGroup;   // on the leader of the gold rush
    Ref<TextMesh> lblAward;

    Ref<SceneObject> chatMessageWrapper, usedConsumableWrapper;  // may be missing where nobody calls or uses anything
    Ref<TextMesh> chatMessage;
    Ref<BaseSprite> usedConsumableSprite;
    bool useConsumableSpritesWithFrame = true;

    // The damage that the player has done: it rises, swells, shrinks and fades. Moments are shares of its time.
    Ref<TextMesh> lblPopupDamage;
    float popupDamageAnimationTime = 1, popupDamageAnimationDistance = 75;
    float popupDamageAnimationMaxScale = 1.5f, popupDamageAnimationScalingExtremum = 0.4f, dissolutionMoment = 0.5f;
    float popupDamageAnimationMaxScaleDamageAffected = 10, maxPossibleDamage = 340;  // Morkane's swell with the damage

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
    void AnimateLblPopupDamage(int damage);  // one that comes meanwhile takes the number's place
    void SetupChatMessage(const BattleChatPanelItemData& data);
    void SetupUsedConsumable(const UsedConsumableData& data);

    float Depth() const { return depth; }                     // metres before the camera
    const Box& NameOnScreen() const { return nameOnScreen; }  // where it was last placed, empty when out of view
    void SortingOrder(int order);                             // higher ones lie on top
    void Fade(bool isCovered);                                // a frame's way: out while something else lies on its name, else in

    void EachFrameLate() override;
    void WhenDisabled() override { HidePopup(); }

    static constexpr int frameOrder = 1;  // after the camera has moved

private:
    void OnFlagSettingsChanged(int playerId);
    void ShowSide();
    void ShowFlagAndAvatar();
    void Place();
    void LookForCover(Vec3 place);
    bool ArePopupSettingsValid() const;
    Routine PopUp();
    void HidePopup();

    bool isInited = false, hidden = false;
    int award = 0;
    Vec3 playerNameDefPos;
    float leastBackground = 0;
    Box nameArea, nameOnScreen;  // the first in the label's frame
    float depth = 0;
    int sortingOrder = 0;
    bool isBehindCover = false;
    double nextLook = 0;
    std::optional<BattleChatPanelItemData> chatMessageData;
    std::optional<UsedConsumableData> usedConsumableData;

    bool usePopupDamageAnimation = false;
    int popupDamageValue = 0;
    Vec3 lblPopupDamageStartPos;
    float lblPopupDamageStartScale = 1;
    Routine popupDamageLabelAnimationRoutine;
};
