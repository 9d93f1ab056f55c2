#pragma once

#include "game/link/catalogue/PatternData.h"
#include "game/shop/bodykits/BodyKitShop.h"
#include "game/shop/strip/ShopBase.h"

// Rents out camouflages.
class PatternShop : public ShopBase<PatternShop, PatternShopItemCell, BodyKitShop> {
public:
    static constexpr const char* PageName = PatternData::shopPage;

    std::string GuiPageName() const override { return PageName; }
    Shared<AudioClip> SelectSound() override;

protected:
    ShopItemType Kind() const override { return ShopItemType::Pattern; }
    const char* RentPath() const override { return "/shop/buyCamouflage"; }
    const char* InstallPath() const override { return "/shop/installCamouflage"; }
    const char* BodykitFieldName() const override { return "camouflageId"; }
    int InstalledBodykitId() const override;

    void OnItemSelected() override;
    void SendFilledEvent() override;
    void OnRentNotEnoughMoney(BodykitData& bodykit, const ProfileInfo::Price& price) override;
    void OnRentSuccess(BodykitData& bodykit) override;
};
