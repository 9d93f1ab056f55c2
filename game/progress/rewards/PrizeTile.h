#pragma once

#include "engine/objects/Component.h"
#include "game/gui/lists/IItem.h"
#include "game/progress/rewards/BgChanger.h"
#include "game/progress/rewards/Entity.h"

class SlicedSprite;
class TextMesh;

// A tile that shows a reward: a day of the daily bonus, or a sector of the wheel.
class PrizeTile : public Component, public IItem {
public:
    Ref<SlicedSprite> sizeBg, sprite;
    Ref<TextMesh> lblCount;
    Ref<Bravik::BgChanger> bgChanger;  // may be missing
    bool useConsumableSpriteWithFrame = true;

    // Shrinks the sprite to the picture's proportions, or hides it if the prize has no picture.
    void ShowPicture(const Bravik::Entity& prize, const Ref<SlicedSprite>& on) const;

    Vec2 GetSize() const override;
    Ref<SceneObject> MainTransform() const override { return &object; }

protected:
    void ShowPrize(const Bravik::Entity& prize, Bravik::BgType background);
};
