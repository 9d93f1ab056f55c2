#pragma once

#include <vector>

#include "game/gui/lists/IItem.h"
#include "game/gui/pages/HangarPage.h"
#include "game/services/promotions/GamePromo.h"

class Factory;
class SlicedSprite;
class SpriteFromRes;
class TextMesh;

// The page with a tile for each of the developers' other games, as listed in resources/Common/MoreGames.json.
class MoreGamesController : public HangarPage {
public:
    Ref<Factory> factory;

    void OnMoreGamesClick();

protected:
    void Create() override;
    void Show() override;

private:
    std::vector<GamePromo> gamesPromos;
};

class OurGamePromoItem : public Component, public IItem {
public:
    Ref<SlicedSprite> sizeBg;
    Ref<SpriteFromRes> spriteFromRes;
    Ref<TextMesh> lblGameName;

    void OnClick() { promo.OpenApp(); }

    Vec2 GetSize() const override;
    void Initialize(const std::vector<std::any>& parameters) override;
    std::string GetUniqId() const override { return promo.Name; }
    Ref<SceneObject> MainTransform() const override { return &object; }
    void UpdateElements() override;

private:
    GamePromo promo;
};
