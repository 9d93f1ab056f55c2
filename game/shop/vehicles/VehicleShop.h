#pragma once

#include <map>
#include <vector>

#include "game/shop/actions/ActionBoxType.h"
#include "game/shop/strip/ShopBase.h"
#include "game/shop/vehicles/VehicleShopItemCell.h"

struct ActionBoxClick;
struct VehicleUpgrades;

// Sells vehicles and installs one for battle. The hangar shows the vehicle selected here, or the installed one when this page is closed.
class VehicleShop : public ShopBase<VehicleShop, VehicleShopItemCell> {
public:
    static constexpr const char* PageName = "VehicleShopWindow";
    static std::map<int, std::vector<Shared<VehicleInfo>>> vehiclesByGroups;  // those in the strip

    // 0 or null if there is no shop or no selection.
    static int VehicleInViewId();
    static Shared<VehicleInfo> VehicleInViewInfo();

    static ActionBoxType ActionFor(VehicleInfo& vehicle);

    std::string GuiPageName() const override { return PageName; }
    void FillPanel() override;
    void UpdateDoubleExpMarks();  // they change with each new day

    void WhenWoken() override;
    void WhenDestroyed() override;

    // Spare: nothing calls these.
    static Shared<VehicleUpgrades> VehicleInViewUpgrades();  // also null if it isn't owned

protected:
    void OnOpen() override { SelectLastSeenItem(); }
    void OnClose() override;
    void OnItemSelected() override;
    void SetupActionBox() override;
    void SendFilledEvent() override;

private:
    void ListVehicles(int selectedId);
    void OnActionBoxClick(const ActionBoxClick& click);
    void OnBuyClick(const ActionBoxClick& click);
    void OnInstallClick(const ActionBoxClick& click);
    void Request(const char* path, const ActionBoxClick& click, const Handler<int>& succeeded = {});
    void Bought(int id);
    void AnnounceInstalled();
    void OnProfileLoaded();

    int announcedVehicle = 0;  // the last installed vehicle that the hangar was notified of
    int vehicleOnStage = 0;    // the last one that VehicleSelected named
};
