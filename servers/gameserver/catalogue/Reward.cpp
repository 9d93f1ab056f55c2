#include "servers/gameserver/catalogue/Reward.h"

#include "rules/CatalogueTypes.h"

Json PriceForGame(const Price& price) {
    return {{"currency", price.gold ? "Gold" : "Silver"}, {"value", price.amount}};
}

Reward Reward::Read(const Section& section) {
    Reward reward;
    reward.type = section.OneOf("type", /*except=*/{Bravik::EntityTypes::consumableKit});
    if (reward.type == "money") {
        reward.money = section.PriceOf("money");
    } else {
        if (reward.type != "vip") reward.id = section.Int("id", 1, 1000000);
        reward.amount = section.Int("amount", 1, 1000000);
    }
    section.NothingElse();
    return reward;
}

Json Reward::ForGame() const {
    Json sent = {{"type", type}};
    if (type == "money") sent["money"] = PriceForGame(money);
    if (type == "consumable") sent["consumable"] = {{"id", id}, {"amount", amount}};  // for a super weapon, this stays in hours
    if (type == "cam") sent["camouflage"] = {{"id", id}, {"lifetime", amount * 3600}};
    if (type == "decal") sent["decal"] = {{"id", id}, {"lifetime", amount * 3600}};
    return sent;  // for VIP time, the game only shows that there is some
}
