#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/objects/Shared.h"
#include "game/foundation/tools/Json.h"
#include "game/shop/bank/Bank.h"

class Texture;

// A message from the game server to one player, as stored in the profile. Unknown names are read as the first value of their enumeration.
namespace Bravik::Notifications::Models {
ENUM(Button, OK, Close, Acquire, Action)  // all close the message and are reported to the server; Action also carries out its action
ENUM(Type, URL, Page)
ENUM(Page, Shop, Bank, Map)
ENUM(ShopTab, Tank, Camouflage, Decal)

struct ShopTabAction {
    ShopTab tab = ShopTab::Tank;
    std::string value;  // the id of the item to select
};

struct BankTabAction {
    Bank::Tab tab = Bank::Tab::Gold;
    std::string value;  // the store's id of the lot to show
};

struct Action {
    Action() = default;
    explicit Action(const Json& dict);

    Type type = Type::URL;
    std::string value;           // the address, or the item to select on a page
    Page location = Page::Shop;  // only the shop and the bank open anything
    std::optional<ShopTabAction> shopTabAction;
    std::optional<BankTabAction> bankTabAction;
};

struct ActionButton {
    Button button = Button::OK;
    Action action;
};

struct Notification {
    explicit Notification(const Json& dict);
    std::string ToString() const;
    bool operator==(const Notification& other) const { return id == other.id; }

    int id = 0;
    std::string header, text;
    std::string imageUri;               // a web address, or empty
    std::vector<ActionButton> buttons;  // never empty, so that the window can always be closed
    Shared<Texture> texture;            // the image, once downloaded
};

struct NotificationsModel {
    explicit NotificationsModel(const Json& list);

    std::vector<Notification> notifications;
};
}
