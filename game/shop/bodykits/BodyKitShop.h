#pragma once

#include <map>
#include <set>
#include <utility>

#include "game/link/analytics/GAEvent.h"
#include "game/shop/actions/ActionBoxType.h"
#include "game/shop/bodykits/BodykitShopItemCell.h"
#include "game/shop/strip/ShopPage.h"

struct ActionBoxClick;
struct PurchasedPattern;
namespace Http {
class Response;
}

// Base of the shops for camouflages and decals. They rent and install bodykits for the installed vehicle, which tries on the selected one.
class BodyKitShop : public ShopPage {
public:
    void FillPanel() override;
    ActionBoxType ActionFor(BodykitData& bodykit);

    // Both play a sound on success and tell the player about a failure. `lock` runs when the request is sent and `unlock` when the response
    // arrives. Both may be empty.
    void RentBodykit(Shared<BodykitData> bodykit, const Handler<>& lock, const Handler<>& unlock);
    void InstallBodykit(Shared<BodykitData> bodykit, const Handler<>& lock, const Handler<>& unlock);

    void WhenWoken() override;

    // Spare: nothing calls these. They do the same without a sound or a message.
    void RequestBodykitRent(const BodykitData& bodykit, const Handler<>& lock, const Handler<>& unlock);
    void RequestBodykitInstall(const BodykitData& bodykit, const Handler<>& lock, const Handler<>& unlock);

protected:
    virtual ShopItemType Kind() const = 0;
    virtual const char* RentPath() const = 0;
    virtual const char* InstallPath() const = 0;
    virtual const char* BodykitFieldName() const = 0;
    virtual int InstalledBodykitId() const = 0;
    const PurchasedPattern* GetOwned(int id);  // null if the installed vehicle hasn't rented it
    bool IsOwned(int id) { return GetOwned(id); }

    virtual void OnRentNotEnoughMoney(BodykitData& bodykit, const ProfileInfo::Price& price) {}  // the bank is already open
    virtual void OnRentSuccess(BodykitData& bodykit);
    virtual void OnRentFailed(const Http::Response& response, BodykitData& bodykit);
    void OnInstallSuccess(BodykitData& bodykit);
    void OnInstallFailed(const Http::Response& response, BodykitData& bodykit);
    static void LogRent(GAEvent::Category category, GAEvent::Action action, GAEvent::Subject subject, int id);

    void OnOpen() override;
    void OnClose() override;
    void SetupActionBox() override;

private:
    // The rents (vehicle and bodykit id) that the player had when they last left the shop, or when the game started. Outlives the hangar.
    static inline std::map<ShopItemType, std::set<std::pair<int, int>>> seen;
    void NoteSeen();

    void OnActionBoxClick(const ActionBoxClick& click);
    void OnRentClick(const ActionBoxClick& click);
    void Request(const char* path, int id, const Handler<>& lock, const Handler<>& unlock,
                 Handler<bool, const Http::Response&> answered = {});
};
