#pragma once

#include "game/gui/lists/SizedCell.h"
#include "game/progress/rewards/Entity.h"

class TextMesh;
namespace Bravik {
class BgChanger;
}

// A reward on the page of its kit. Its parameters are the Bravik::Entity and its index in the kit.
class ConsumableKitInfoItem : public SizedCell {
public:
    Ref<TextMesh> lblText;
    Ref<SlicedSprite> sprite;  // the template gives it the size of the room for the picture; it shrinks to the picture's shape
    bool useConsumableSpriteWithFrame = false;
    Ref<Bravik::BgChanger> bgChanger;  // optional

    void Initialize(const std::vector<std::any>& parameters) override;
    void UpdateElements() override;
    std::string GetUniqId() const override { return std::to_string(index); }

    void WhenWoken() override;

private:
    Bravik::Entity entity;
    int index = 0;
};
