#pragma once

#include "game/shop/bodykits/BodyKitShop.h"
#include "game/shop/strip/ShopBase.h"

// Rents out decals.
class DecalShop : public ShopBase<DecalShop, DecalShopItemCell, BodyKitShop> {
public:
    static constexpr const char* PageName = "DecalShop";

    std::string GuiPageName() override { return PageName; }
    Shared<AudioClip> SelectSound() override;

protected:
    ShopItemType Kind() override { return ShopItemType::Decal; }
    const char* RentPath() override { return "/shop/buyDecal"; }
    const char* InstallPath() override { return "/shop/installDecal"; }
    const char* BodykitFieldName() override { return "decalId"; }
    int InstalledBodykitId() override;

    void OnItemSelected() override;
    void SendFilledEvent() override;
    void OnRentNotEnoughMoney(BodykitData& bodykit, const ProfileInfo::Price& price) override;
    void OnRentSuccess(BodykitData& bodykit) override;
};
