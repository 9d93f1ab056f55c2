#pragma once

#include "game/link/catalogue/DecalData.h"
#include "game/shop/bodykits/BodyKitShop.h"
#include "game/shop/strip/ShopBase.h"

// Rents out decals.
class DecalShop : public ShopBase<DecalShop, DecalShopItemCell, BodyKitShop> {
public:
    static constexpr const char* PageName = DecalData::shopPage;

    std::string GuiPageName() const override { return PageName; }
    Shared<AudioClip> SelectSound() override;

protected:
    ShopItemType Kind() const override { return ShopItemType::Decal; }
    const char* RentPath() const override { return "/shop/buyDecal"; }
    const char* InstallPath() const override { return "/shop/installDecal"; }
    const char* BodykitFieldName() const override { return "decalId"; }
    int InstalledBodykitId() const override;

    void OnItemSelected() override;
    void SendFilledEvent() override;
    void OnRentNotEnoughMoney(BodykitData& bodykit, const ProfileInfo::Price& price) override;
    void OnRentSuccess(BodykitData& bodykit) override;
};
