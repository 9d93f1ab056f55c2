#include "game/services/promotions/MoreGamesController.h"

#include "engine/content/Resources.h"
#include "engine/data/SceneClass.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/gui/lists/Factory.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/pictures/SpriteFromRes.h"
#include "game/link/requests/JsonPrefs.h"

SCENE_CLASS(MoreGamesController, HangarPage, factory, OnMoreGamesClick)
SCENE_CLASS(OurGamePromoItem, Component, sizeBg, spriteFromRes, lblGameName, OnClick)

void MoreGamesController::Create() {
    const JsonPrefs table(Resources::Read("Common/MoreGames", "json").value_or("{}"));
    for (const Json& row : table.ValueObjectList("promos"))
        if (GamePromo promo = GamePromo::fromDictionary(row); promo.IsOfferedHere()) gamesPromos.push_back(std::move(promo));
}

void MoreGamesController::Show() {
    // The list never changes, so the tiles are created only once.
    if (factory->Items().empty()) factory->CreateAll(gamesPromos, Factory::Refill);
}

void MoreGamesController::OnMoreGamesClick() {
    GUIPager::SetActivePage("MoreGames");
}

Vec2 OurGamePromoItem::GetSize() const {
    return {sizeBg->dimensions.x * sizeBg->scale.x, sizeBg->dimensions.y * sizeBg->scale.y};
}

void OurGamePromoItem::Initialize(const std::vector<std::any>& parameters) {
    promo = std::any_cast<GamePromo>(parameters.at(0));
    object.name = promo.Name;
    UpdateElements();
}

void OurGamePromoItem::UpdateElements() {
    spriteFromRes->SetTexture(promo.Texture);
    lblGameName->text = promo.Name;
}
