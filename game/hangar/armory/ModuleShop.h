#pragma once

#include <optional>
#include <vector>

#include "game/hangar/armory/ModuleShopItemCell.h"
#include "game/shop/strip/ShopBase.h"

struct WatchedVideo;

// The armory, which sells the next level of the installed vehicle's modules. Each vehicle awaits one module at a time, which arrives when
// its delivery time is over, or at once for gold or a video.
class ModuleShop : public ShopBase<ModuleShop, ModuleShopItemCell> {
public:
    std::vector<Ref<ModuleShopItemCell>> moduleButtons;  // from left to right

    // None or null if there is no shop or no selection.
    static ModuleType ModuleInViewType();
    static Shared<ModuleData> ModuleInViewData();
    static ModuleType AwaitedModule();  // being delivered for the installed vehicle

    std::string GuiPageName() const override { return "Armory"; }
    void FillPanel() override;
    void SelectModule(ModuleType type) { SelectItem(int(type)); }
    void FocusOnAwaitedModule();

    void BuySelectedModule();
    void DeliverModule();         // at once, for gold
    void ChangeModuleManually();  // after the delivery time or a video: installs the awaited module without asking the game server
    static void OnModuleReceived(int vehicleId, ModuleType type);

    void WhenWoken() override;

protected:
    void OnItemSelected() override;

private:
    struct Delivery {
        int vehicleId;
        ModuleType type;
        int level;  // the level before delivery
    };

    Handler<bool> Waiting();  // shows that a request is in progress: true when it starts, false when it ends
    void FollowDelivery();
    void StopFollowing();
    void OnVideoWatched(const WatchedVideo& video);

    std::optional<Delivery> followed;  // the delivery in progress; a timer is set for its end
};
