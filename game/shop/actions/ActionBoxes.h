#pragma once

#include <optional>
#include <string>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "game/gui/pages/IActivatable.h"
#include "game/link/profile/Price.h"

class ActivatedUpDownButton;
class BaseSprite;
class PriceRenderer;
class ProgressBar;
class TextMesh;

// The boxes of the ActionBoxModule. Each adds a little to the one that it derives from. All fields are optional.

// A box with a fixed text.
class ActionBoxBase : public Component, public IActivatable {
public:
    void SetActive(bool on) override;
    bool IsActive() const override;

    virtual Ref<BaseSprite> Bg() const { return {}; }  // sliced or tiled
    Vec2 BgDimmensions();
    void BgDimmensions(Vec2 dimensions);

    virtual Ref<BaseSprite> VipIcon() const { return {}; }
    void SetActiveVipIcon(bool on);
    Vec3 LocalPosVipIcon() const;
    void LocalPosVipIcon(Vec3 position);

private:
    Vec2* FindBgDimensions();  // logs an error if there are none
};

class HangarInaccessibleBox : public ActionBoxBase {
public:
    Ref<TextMesh> lblLevel;
    Ref<PriceRenderer> priceRenderer;

    void SetLevel(const std::string& text);
    void SetPrice(const std::optional<ProfileInfo::Price>& price);
};

class HangarBuyingBox : public ActionBoxBase {
public:
    Ref<ActivatedUpDownButton> btnBuy;
    Ref<PriceRenderer> priceRenderer;
    Ref<BaseSprite> vipIcon;

    const Ref<ActivatedUpDownButton>& BtnBuy() const { return btnBuy; }
    Ref<BaseSprite> VipIcon() const override { return vipIcon; }
    virtual void SetPrice(const ProfileInfo::Price& price);
};

class HangarSaleBuyingBox : public HangarBuyingBox {
public:
    Ref<PriceRenderer> oldPriceRenderer;

    void SetOldPrice(const ProfileInfo::Price& price);
};

// Grows upwards with its text.
class HangarRentBox : public HangarBuyingBox {
public:
    Ref<BaseSprite> bg;
    Ref<TextMesh> lblStatsText;
    float baseBgHeight = 100;  // without a text
    float sprVipVerticalOffsetFromTopOfBg = 0;

    Ref<BaseSprite> Bg() const override { return bg; }
    void SetStatsText(const std::string& text);
    void ResizeBgByStatsLabel();
    void MoveVipIconByBg();
};

class HangarSaleRentBox : public HangarRentBox {
public:
    Ref<PriceRenderer> oldPriceRenderer;

    void SetOldPrice(const ProfileInfo::Price& price);
};

// For a rented bodykit: shows how long the rent lasts.
class HangarRentingBox : public HangarRentBox {
public:
    Ref<ProgressBar> progressBar;
    Ref<TextMesh> lblRemainingTime;

    void SetPrice(const ProfileInfo::Price&) override {}  // it is already paid
    void SetRemainingTimeText(const std::string& text);
    void SetProgressVal(float share);
};
