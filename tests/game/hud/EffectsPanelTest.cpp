#include <gtest/gtest.h>

#include <tuple>

#include "engine/content/Resources.h"
#include "engine/data/Templates.h"
#include "engine/objects/Frame.h"
#include "game/hud/panels/IEPanel.h"

TEST(EffectsPanel, StaysInTheMiddleAndKeepsEffectsWhenItemsGo) {
    Resources::Open(PACKED_CONTENT "/resources");
    const auto panel = Templates::Build("row", "Row : IEPanel ieCellTemplate=@Battle/EffectCell cellsWrapper=.").at(0)->Get<IEPanel>();
    // Cells stand 100 apart, the first on the right.
    const auto x = [&](int id) { return panel->GetCell(id)->object.Position().x; };

    // Any ids will do. A consumable has a framed picture, a bonus the picture of its own name. An item, such as a mine, has a count
    // and no timer.
    EXPECT_EQ(panel->AddCell(1006, "consumable_shield")->sprite->picture, "consumable_shield_square");
    EXPECT_EQ(panel->AddCell(5, "Bonus_ROF")->sprite->picture, "Bonus_ROF");
    panel->AddCell(7, "Landmine")->IsEffect(false);
    EXPECT_FALSE(panel->AddCell(8, ""));  // no picture, no cell
    EXPECT_EQ(std::tuple(x(1006), x(5), x(7)), std::tuple(100, 0, -100));
    EXPECT_TRUE(panel->GetCell(7)->countTextMesh->object.Active() && !panel->GetCell(7)->timerTextMesh->object.Active());

    panel->RemoveCell(5);
    EXPECT_EQ(std::tuple(x(1006), x(7)), std::tuple(50, -50));
    panel->RemoveAllItemsCells();
    EXPECT_FALSE(panel->GetCell(7));
    EXPECT_TRUE(panel->GetCell(1006));
    Frame::DestroyEverything();
}
