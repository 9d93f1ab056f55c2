#include "game/hud/markers/TankIndicator.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/Camera.h"
#include "engine/math/Maths.h"
#include "engine/objects/Layers.h"
#include "engine/physics/Physics.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/widgets/GroupAlpha.h"
#include "engine/widgets/InterfaceCamera.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/avatars/Avatar.h"
#include "game/gui/labels/ProgressBar.h"
#include "game/gui/pages/ActivationScript.h"
#include "game/gui/pictures/CountryFlags.h"
#include "game/hud/markers/KeptClear.h"
#include "game/hud/markers/ScreenPoint.h"
#include "game/link/networks/Player.h"
#include "game/link/profile/AvatarOption.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/options/GameData.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/consumables/ConsumableInfo.h"
#include "rules/GameRules.h"

SCENE_CLASS(TankIndicator, Component, wrapper, wrapperTankIndicator, wrapperPopupDamage, paleness, minScaleRatio, lift,
            pixelsIndicatorUpToPer1000M, progressBar, background, friendProgressbarBgColor, friendProgressbarFillerColor,
            enemyProgressbarBgColor, enemyProgressbarFillerColor, conditionHelper, playerName, clanName, clanNameWrapper, sprFlag, avatar,
            sprKillerAim, awardGroup, lblAward, chatMessageWrapper, usedConsumableWrapper, chatMessage, usedConsumableSprite,
            useConsumableSpritesWithFrame, lblPopupDamage, popupDamageAnimationTime, popupDamageAnimationDistance,
            popupDamageAnimationMaxScale, popupDamageAnimationScalingExtremum, dissolutionMoment,
            popupDamageAnimationMaxScaleDamageAffected, maxPossibleDamage)

void TankIndicator::Init() {
    Dispatcher::Subscribe(EventId::MainTankAppeared, this, &TankIndicator::UpdateElements);  // only then is it known who is a friend
    Dispatcher::Subscribe(EventId::FlagSettingsChanged, this, &TankIndicator::OnFlagSettingsChanged);

    // 1. Hide what appears only later.
    for (const auto& passing : {chatMessageWrapper, usedConsumableWrapper})
        if (passing) passing->Active(false);
    Award(0);
    lblPopupDamageStartPos = lblPopupDamage->object.pose.position;
    lblPopupDamageStartScale = lblPopupDamage->object.pose.scale.x;
    HidePopup();
    usePopupDamageAnimation = ArePopupSettingsValid();
    if (!usePopupDamageAnimation) DT::LogError("[TankIndicator] Wrong Parameters for PopupDamage!");

    // 2. Show who it is.
    playerNameDefPos = playerName->object.pose.position;
    if (background) leastBackground = background->dimensions.x;
    playerName->maxLength = GameRules::longestNickname;
    clanName->text = Vehicle->data->clanName;
    (clanNameWrapper ? *clanNameWrapper : clanName->object).Active(!Vehicle->data->clanName.empty());
    UpdateElements();
    isInited = true;
}

// --- who it is

void TankIndicator::OnFlagSettingsChanged(int playerId) {
    if (Vehicle && playerId == Vehicle->data->playerId) UpdateElements();
}

void TankIndicator::UpdateElements() {
    if (!Vehicle || !Vehicle->data) return;
    if (BattleController::MyVehicle()) ShowSide();
    ShowFlagAndAvatar();

    constexpr float gap = 5;
    playerName->text = Vehicle->data->playerName;
    playerName->object.pose.position = playerNameDefPos;
    if (!sprFlag->object.Active())  // then the name moves to the flag's place
        playerName->object.pose.position.x = sprFlag->object.pose.position.x;
    const Rect name = playerName->Area();
    sprKillerAim->object.pose.position.x = name.width + gap;
    nameArea = {{name.x, name.y, -1}, {name.Right(), name.Top(), 1}};
    if (background) {
        const float nameEnds = playerName->object.pose.position.x + name.Right() + 2 * gap;
        background->dimensions.x = std::max(leastBackground, nameEnds - background->object.pose.position.x);
    }
}

void TankIndicator::ShowSide() {
    const bool isFriend = Vehicle->IsMainsFriend();
    if (conditionHelper) return conditionHelper->State(isFriend ? 0 : 1);
    progressBar->BarColor(isFriend ? friendProgressbarFillerColor : enemyProgressbarFillerColor);
    progressBar->BGColor(isFriend ? friendProgressbarBgColor : enemyProgressbarBgColor);
}

void TankIndicator::ShowFlagAndAvatar() {
    using enum AvatarOption;
    const TankData& data = *Vehicle->data;
    const auto option = static_cast<AvatarOption>(ProfileInfo::avatarOption);
    sprFlag->object.Active((option == showEverything || option == showOnlyFlags) && !data.hideMyFlag);
    if (!data.country.empty()) CountryFlags::Show(*sprFlag, data.country);

    avatar->object.Active(option == showEverything || option == showOnlyAvatars);
    if (!avatar->object.Active() || data.socialPlatform == SocialPlatform::Undefined || data.socialUID.empty()) return;
    avatar->Init(Tanks::Models::Player(data.socialPlatform, data.socialUID));
    avatar->DownloadAvatar();
}

// --- its state

void TankIndicator::RedrawHealthBar(int newValue) {
    if (Vehicle) progressBar->Percentage(float(newValue) / float(std::max(Vehicle->data->maxArmor, 1)));
}

void TankIndicator::Hidden(bool value) {
    hidden = value;
    wrapper->Active(!hidden);
    if (hidden) HidePopup();
}

void TankIndicator::Award(int value) {
    award = std::max(value, 0);
    awardGroup->Active(award > 0);
    lblAward->text = std::to_string(award);
}

void TankIndicator::SetupChatMessage(const BattleChatPanelItemData& data) {
    chatMessageData = data;
    chatMessage->text = chatMessageData->ChatMessage();
    chatMessageWrapper->Active(true);
}

void TankIndicator::SetupUsedConsumable(const UsedConsumableData& data) {
    const auto consumable = ConsumableInfo::GetInfo(data.consumableId);
    if (!consumable) return;
    usedConsumableData = data;
    usedConsumableSprite->picture = consumable->GetIcon(useConsumableSpritesWithFrame);
    usedConsumableWrapper->Active(true);
}

// --- its place on the screen

void TankIndicator::EachFrameLate() {
    nameOnScreen = {};
    if (!isInited || hidden || !Vehicle || !BattleController::MyVehicle()) return;
    Place();
    if (chatMessageData && !chatMessageData->IsLive()) chatMessageWrapper->Active(false);
    if (usedConsumableData && !usedConsumableData->IsLive()) usedConsumableWrapper->Active(false);
}

void TankIndicator::Place() {
    const Vec3 place = Vehicle->IndicatorPointPosition();
    const auto seen = ScreenPoint(place);
    wrapperTankIndicator->Active(seen.has_value());
    if (!seen) return;

    // Nameplates are smaller at a distance, and a little higher so that they stay clear of their vehicles.
    constexpr float vanishing = 180;  // metres at which a nameplate would vanish without minScaleRatio
    depth = Camera::Main()->WorldToViewport(place).z;
    wrapper->pose.scale = Vec3::One * Clamp(1 - depth / vanishing, minScaleRatio, 1);
    const float distance = Distance(BattleController::MyVehicle()->object.Position(), Vehicle->object.Position());
    const Vec3 above = *seen + Vec3::Up * (lift + distance * pixelsIndicatorUpToPer1000M / 1000);

    // If the name would cover fixed parts of the battle screen, or leave it at the top, it is placed just below the vehicle.
    const Vec3 middle = ScreenPoint(Vehicle->object.Position()).value_or(*seen);
    const float height = background ? background->dimensions.y * background->object.World().scale.y : 0;
    for (const Vec3 at : {above, middle - Vec3::Up * (lift + height)}) {
        wrapperTankIndicator->Position(at);
        nameOnScreen = nameArea.Moved(playerName->object.World());
        Box plate = nameOnScreen;
        if (background) plate.Hold(background->Bounds());
        if (nameOnScreen.max.y <= GameData::CurSceneGuiCamera()->ScreenExtents().Top() && !KeptClear::Covers(plate)) break;
    }
    wrapperPopupDamage->Position(ScreenPoint(Vehicle->ShotPoint() ? Vehicle->ShotPoint()->Position() : place).value_or(*seen));
    if (Now::time >= nextLook) LookForRock(place);
}

// Names show through rock, but an enemy's is pale there, because the player can't hit that vehicle and often can't reach it. The name of
// the vehicle being aimed at is never pale: the rock is then only in front of the camera, not of the gun.
void TankIndicator::LookForRock(Vec3 place) {
    constexpr double period = 0.25;
    static const uint32_t scenery = Layers::Mask({"Default", "Terrain"});
    nextLook = Now::time + period;
    const Vec3 eye = Camera::Main()->object.Position(), way = place - eye;
    isBehindRock = !Vehicle->IsMainsFriend() && BattleController::MyVehicle()->Target() != Vehicle &&
                   Physics::Ray(eye, way.Normalised(), way.Length(), scenery, Physics::Triggers::Ignored);
}

void TankIndicator::SortingOrder(int order) {
    if (std::exchange(sortingOrder, order) == order) return;
    for (const auto& renderer : object.GetBelow<FlatRenderer>(HiddenToo)) renderer->sortingOrder = order;
}

void TankIndicator::Fade(bool isCovered) {
    constexpr float perSecond = 5, behindRock = 0.35f;
    const float wanted = isCovered ? 0 : isBehindRock ? behindRock : 1;
    if (paleness) paleness->alpha = MoveTowards(paleness->alpha, wanted, perSecond * Now::frameTime);
}

// --- the damage that the player has done

bool TankIndicator::ArePopupSettingsValid() const {
    return popupDamageAnimationTime > 0 && popupDamageAnimationDistance > 0 && lblPopupDamageStartScale > 0 &&
           popupDamageAnimationMaxScale >= lblPopupDamageStartScale && popupDamageAnimationScalingExtremum > 0 &&
           popupDamageAnimationScalingExtremum < 1;
}

void TankIndicator::AnimateLblPopupDamage(int damage) {
    if (!usePopupDamageAnimation || hidden || !object.Shown()) return;
    popupDamageValue = damage;
    lblPopupDamage->text = std::to_string(damage);
    if (!lblPopupDamage->object.Active()) popupDamageLabelAnimationRoutine = Run(PopUp());
}

Routine TankIndicator::PopUp() {
    SceneObject& label = lblPopupDamage->object;
    label.Active(true);
    for (float progress = 0; progress < 1 && label.Shown(); progress += Now::frameTime / popupDamageAnimationTime) {
        const float heaviness = float(popupDamageValue) / maxPossibleDamage;
        const float peak = Lerp(popupDamageAnimationMaxScale, popupDamageAnimationMaxScaleDamageAffected, heaviness);
        // Rises from 0 to 1 until the extremum, and falls back to 0 until the end.
        const float swell =
            InverseLerp(progress > popupDamageAnimationScalingExtremum ? 1 : 0, popupDamageAnimationScalingExtremum, progress);
        label.pose.position = lblPopupDamageStartPos + Vec3::Up * (progress * popupDamageAnimationDistance);
        label.pose.scale.x = label.pose.scale.y = Lerp(lblPopupDamageStartScale, peak, swell);
        lblPopupDamage->colour.a = Clamp01((1 - progress) / (1 - dissolutionMoment));
        co_await NextFrame;
    }
    label.Active(false);
    popupDamageValue = 0;
}

void TankIndicator::HidePopup() {
    popupDamageLabelAnimationRoutine.Stop();
    if (lblPopupDamage) lblPopupDamage->object.Active(false);  // without that label, Init has already failed
    popupDamageValue = 0;
}
