#include "game/shop/actions/ActionBoxes.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"
#include "engine/sprites/TiledSprite.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/gui/labels/PriceRenderer.h"
#include "game/gui/labels/ProgressBar.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"

SCENE_CLASS(ActionBoxBase, Component)
SCENE_CLASS(HangarInaccessibleBox, ActionBoxBase, lblLevel, priceRenderer)
SCENE_CLASS(HangarBuyingBox, ActionBoxBase, btnBuy, priceRenderer, vipIcon)
SCENE_CLASS(HangarSaleBuyingBox, HangarBuyingBox, oldPriceRenderer)
SCENE_CLASS(HangarRentBox, HangarBuyingBox, bg, lblStatsText, baseBgHeight, sprVipVerticalOffsetFromTopOfBg)
SCENE_CLASS(HangarSaleRentBox, HangarRentBox, oldPriceRenderer)
SCENE_CLASS(HangarRentingBox, HangarRentBox, progressBar, lblRemainingTime)

void ActionBoxBase::SetActive(bool on) {
    object.Active(false);  // even if it is to be shown, so that the WhenEnabled of its parts runs again
    if (on) object.Active(true);
}

bool ActionBoxBase::IsActive() const {
    return object.Active();
}

Vec2* ActionBoxBase::FindBgDimensions() {
    if (const auto sliced = Bg().As<SlicedSprite>()) return &sliced->dimensions;
    if (const auto tiled = Bg().As<TiledSprite>()) return &tiled->dimensions;
    DT::LogError("The background of {0} must be a sliced or tiled sprite", object.Path());
    return nullptr;
}

Vec2 ActionBoxBase::BgDimmensions() {
    const Vec2* dimensions = FindBgDimensions();
    return dimensions ? *dimensions : Vec2{};
}

void ActionBoxBase::BgDimmensions(Vec2 dimensions) {
    if (Vec2* own = Bg() ? FindBgDimensions() : nullptr) *own = dimensions;  // a box without a background is no error here
}

void ActionBoxBase::SetActiveVipIcon(bool on) {
    if (VipIcon()) VipIcon()->object.Active(on);
}

Vec3 ActionBoxBase::LocalPosVipIcon() const {
    return VipIcon() ? VipIcon()->object.pose.position : Vec3{};
}

void ActionBoxBase::LocalPosVipIcon(Vec3 position) {
    if (VipIcon()) VipIcon()->object.pose.position = position;
}

void HangarInaccessibleBox::SetLevel(const std::string& text) {
    if (lblLevel) lblLevel->text = text;
}

void HangarInaccessibleBox::SetPrice(const std::optional<ProfileInfo::Price>& price) {
    if (!priceRenderer) return;
    priceRenderer->object.Active(price.has_value());
    if (price) priceRenderer->Price(*price);
}

void HangarBuyingBox::SetPrice(const ProfileInfo::Price& price) {
    if (priceRenderer) priceRenderer->Price(price);
}

void HangarSaleBuyingBox::SetOldPrice(const ProfileInfo::Price& price) {
    if (oldPriceRenderer) oldPriceRenderer->Price(price);
}

void HangarRentBox::SetStatsText(const std::string& text) {
    if (!lblStatsText) return;
    lblStatsText->text = text;
    ResizeBgByStatsLabel();
}

void HangarRentBox::ResizeBgByStatsLabel() {
    if (!bg || !lblStatsText) return;
    const float height = baseBgHeight + lblStatsText->Area().height / bg->scale.y;
    BgDimmensions({BgDimmensions().x, height});

    if (GameData::IsGame(Game::Drovane)) {  // there, the text is above the background, which still grows with it
        constexpr float AboveHeight = 5;
        SceneObject& label = lblStatsText->object;
        label.Position({label.Position().x, bg->object.Position().y + height + AboveHeight, 0});
    }
    MoveVipIconByBg();
}

void HangarRentBox::MoveVipIconByBg() {
    if (!bg) return;
    const Vec3 place = LocalPosVipIcon();
    LocalPosVipIcon({place.x, sprVipVerticalOffsetFromTopOfBg + BgDimmensions().y * bg->scale.y, place.z});
}

void HangarSaleRentBox::SetOldPrice(const ProfileInfo::Price& price) {
    if (oldPriceRenderer) oldPriceRenderer->Price(price);
}

void HangarRentingBox::SetRemainingTimeText(const std::string& text) {
    if (lblRemainingTime) lblRemainingTime->text = text;
}

void HangarRentingBox::SetProgressVal(float share) {
    if (progressBar) progressBar->Percentage(share);
}
