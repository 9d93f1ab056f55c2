#pragma once

#include <string>

#include "game/link/catalogue/SimplePrice.h"
#include "rules/CatalogueTypes.h"

namespace Bravik {
// A reward, with its text and picture.
struct Entity {
    Entity() = default;
    explicit Entity(const Json& dict);

    EntityTypes type = EntityTypes::money;
    int id = 0;          // of the consumable, camouflage or decal
    int amount = 0;      // of consumables
    float lifeTime = 0;  // hours of a super weapon, seconds of a camouflage or decal
    SimplePrice price;   // the amount, if the reward is money
    BgType bgType = BgType::none;

    ProfileInfo::Price Price() const { return price.ToPrice(); }
    std::string Text() const;
    std::string NameAndText() const;  // adds the name of a camouflage or decal, whose Text is only a duration
    std::string GetSprite(bool useConsumableSpriteWithFrame) const;  // empty if there is none
};
}
