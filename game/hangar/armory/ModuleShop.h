#pragma once

#include <optional>
#include <vector>

#include "game/hangar/armory/ModuleShopItemCell.h"
#include "game/shop/strip/ShopBase.h"

struct WatchedVideo;

// The armory: sells the next level of the installed vehicle's modules. A bought module is on its way for a while, one at a time,
// and arrives when its time is up, for gold, or for a video.
class ModuleShop : public ShopBase<ModuleShop, ModuleShopItemCell> {
public:
    std::vector<Ref<ModuleShopItemCell>> moduleButtons;  // from left to right

    // None without a shop or a selection.
    static ModuleType ModuleInViewType();
    static Shared<ModuleData> ModuleInViewData();
    static ModuleType AwaitedModule();  // of the installed vehicle

    std::string GuiPageName() const override { return "Armory"; }
    void FillPanel() override;
    void SelectModule(ModuleType type) { SelectItem(static_cast<int>(type)); }
    void FocusOnAwaitedModule();

    void BuySelectedModule();
    void DeliverModule();         // at once, for gold
    void ChangeModuleManually();  // takes the awaited module as delivered before the game server has said so
    static void OnModuleReceived(int vehicleId, ModuleType type);

    void WhenWoken() override;

protected:
    void OnItemSelected() override;

private:
    struct Delivery {
        int vehicleId;
        ModuleType type;
        int level;  // before it arrives
    };

    Handler<bool> Waiting();  // shows that the game server is being asked: true when that begins, false when it ends
    void FollowDelivery();
    void StopFollowing();
    void OnVideoWatched(const WatchedVideo& video);

    std::optional<Delivery> followed;  // an alarm is set for its end
};
