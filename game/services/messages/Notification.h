#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/objects/Shared.h"
#include "game/options/Json.h"
#include "game/shop/bank/Bank.h"

class Texture;

// A message of the game server to one player, as it stands in his profile. A name that is unknown reads as the first of its kind.
namespace Bravik::Notifications::Models {
ENUM(Button, OK, Close, Acquire, Action)  // all close the message and tell the server which it was; Action carries out its action, too
ENUM(Type, URL, Page)
ENUM(Page, Shop, Bank, Map)
ENUM(ShopTab, Tank, Camouflage, Decal)

struct ShopTabAction {
    ShopTab tab = ShopTab::Tank;
    std::string value;  // the id of what is to be selected
};

struct BankTabAction {
    Bank::Tab tab = Bank::Tab::Gold;
    std::string value;  // the store's id of the lot that is to be seen
};

struct Action {
    Action() = default;
    explicit Action(const Json& dict);

    Type type = Type::URL;
    std::string value;           // the address; for a page, what is to be selected there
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
    std::string imageUri;               // on the web, or empty
    std::vector<ActionButton> buttons;  // never none, or its window couldn't be closed
    Shared<Texture> texture;            // the image, once it is fetched
};

struct NotificationsModel {
    explicit NotificationsModel(const Json& list);

    std::vector<Notification> notifications;
};
}
