#include "game/gui/lists/Factory.h"
#include "game/link/catalogue/BravikProduct.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/services/promotions/MoreGamesController.h"
#include "tests/game/shop/OtherStore.h"

// Drovane as it is built for Amazon's store.
const Game GameData::CurrentGame = Game::DrovaneAmazon;

TEST_F(OtherStore, TheAmazonBuildNamesItsOwnStoreEverywhere) {
    ASSERT_TRUE(EnterHangar(server));
    ExpectGameServiceUnused();
    auto fields = FieldsOfARequest();
    EXPECT_EQ(fields["application"], "com.bravik.drovaneam");
    EXPECT_EQ(fields["market"], "amazon");
    EXPECT_FALSE(fields.contains("googlePlus"));
    EXPECT_EQ(PriceLocalizationAgent::GetLocalizedString("bravik.250_gold"), "$2.50");

    static std::string opened;
    Device::PackageStarter([](const std::string&, const std::string& link) { return opened = link, true; });
    Tap("btnMoreGames");
    const auto tiles = Scenes::FindAll<MoreGamesController>(HiddenToo).at(0)->factory;
    EXPECT_FALSE(tiles->GetItemByUniqId("DROVANE"));  // the game itself is none of its "more games"
    tiles->GetItemByUniqId("QUILLON").As<OurGamePromoItem>()->OnClick();
    EXPECT_EQ(opened, "amzn://apps/android?p=com.bravik.quillonam");

    GameData::productCatalog["bravik.250_gold"]->Aliases = {{Store::GooglePlay, "there"}, {Store::AmazonApps, "here"}};
    SceneObject::Create("Another")->Add<IAPManager>();  // registers the products again
    const auto pack = std::ranges::find(store.registered, "bravik.250_gold", &Billing::ProductDefinition::id);
    ASSERT_NE(pack, store.registered.end());
    EXPECT_EQ(pack->storeIds, (std::map<std::string, std::string>{{"AmazonApps", "here"}}));
}
