#include <gtest/gtest.h>

#include <numeric>

#include "engine/device/Log.h"
#include "engine/objects/Frame.h"
#include "engine/objects/Scenes.h"
#include "engine/widgets/ScrollableArea.h"
#include "game/gui/lists/Factory.h"

namespace {
struct Cell : Component, IItem {
    int datum = 0;
    Vec2 GetSize() const override { return {100, 50}; }
    void Initialize(const std::vector<std::any>& parameters) override {
        datum = std::any_cast<int>(parameters[0]) + std::any_cast<ParamDict>(parameters[1]).Value<int>("more");
    }
    std::string GetUniqId() const override { return std::to_string(datum); }
    Ref<SceneObject> MainTransform() const override { return &object; }
};

struct Grid : testing::Test {
    Grid() {
        Scenes::MakingTemplate making;
        cell = SceneObject::Create("Cell");
        cell->Add<Cell>();
    }
    ~Grid() override { Frame::DestroyEverything(); }

    Ref<Factory> Make(int cols, int rows, bool centred = false) {
        const auto made = SceneObject::Create("Grid")->Add<Factory>();
        made->template_ = cell;
        made->itemsParent = SceneObject::Create("Content", &made->object);
        made->scrollableArea = made->object.Add<ScrollableArea>();
        made->cols = cols;
        made->rows = rows;
        made->alignItemsByCenter = centred;
        made->leftPadding = made->topPadding = made->rightPadding = made->bottomPadding = 10;
        made->horizontalOffset = made->verticalOffset = 5;
        return made;
    }
    static std::string Data(const Factory& grid) {
        std::string data;
        for (auto& item : grid.Items()) data += std::to_string(item.As<Cell>()->datum) + " ";
        return data;
    }

    Log::Record log;
    Ref<SceneObject> cell;
};
}

// Cells are 100 by 50, 5 apart and 10 from the edges. So the second column begins at 10 + 100 + 5, and three rows are 10 + 3 x 50 + 2 x 5 +
// 10 long. Centred cells lie evenly on both sides of 0, their middles 105 apart in a row, or 55 in a column, from the lowest up.
TEST_F(Grid, PutsEachCellInItsPlace) {
    struct Case {
        int cols, rows;
        bool centred;
        int cells, index;
        Vec3 place;
        float contentLength;
    };
    const Case cases[] = {
        {3, 0, false, 7, 4, {115, -65, 0}, 180}, {3, 0, true, 7, 0, {-105, -10, 0}, 180}, {3, 0, true, 7, 6, {0, -120, 0}, 180},
        {0, 2, false, 5, 3, {115, -65, 0}, 330}, {0, 2, true, 5, 1, {10, 27.5f, 0}, 330}, {0, 2, true, 5, 4, {220, 0, 0}, 330},
    };
    for (const auto& [cols, rows, centred, cells, index, place, contentLength] : cases) {
        const auto grid = Make(cols, rows, centred);
        std::vector<int> data(cells);
        std::iota(data.begin(), data.end(), 0);
        grid->CreateAll(data, Factory::Replace);
        EXPECT_EQ(grid->Items()[index]->MainTransform()->pose.position, place) << cols << " " << rows << " " << index;
        EXPECT_EQ(grid->scrollableArea->ContentLength(), contentLength);
        EXPECT_EQ(grid->GetItemByUniqId(index), grid->Items()[index]);
    }
}

TEST_F(Grid, ARefillStopsAtTheLastCell) {
    const auto grid = Make(1, 0);
    grid->CreateAll(std::vector{1, 2, 3}, Factory::Refill);
    grid->CreateAll(std::vector{4, 5}, Factory::Refill, ParamDict().Add("more", 10));
    EXPECT_EQ(Data(*grid), "14 15 3 ");
    grid->CreateAll(std::vector{4, 5, 6, 7}, Factory::Refill);
    EXPECT_EQ(Data(*grid), "4 5 6 ");
    EXPECT_TRUE(log.Has(Log::Level::Error, "There are 4 data for the 3 cells"));
    grid->CreateAll(std::vector{8, 9, 10, 11}, Factory::Replace);
    EXPECT_EQ(Data(*grid), "8 9 10 11 ");
}

TEST_F(Grid, ClosesGapsAndScrollsToACell) {
    const auto grid = Make(1, 0);
    grid->CreateAll(std::vector{1}, Factory::Replace);
    grid->ScrollToItem(0);
    EXPECT_TRUE(log.Has(Log::Level::Error, "scrollableArea.scrollBar is not defined!"));
    grid->scrollableArea->scrollBar = SceneObject::Create("Bar")->Add<ScrollBar>();
    grid->ScrollToItem(0);
    EXPECT_EQ(grid->scrollableArea->scrollBar->Value(), 0);  // a single row can't be scrolled

    grid->CreateAll(std::vector{1, 2, 3, 4, 5}, Factory::Replace);
    grid->ScrollToItem(99);
    EXPECT_EQ(grid->scrollableArea->scrollBar->Value(), 1);
    grid->ScrollToItem(1);
    EXPECT_EQ(grid->scrollableArea->scrollBar->Value(), 0.25f);

    const auto gone = grid->Items()[1];
    grid->Remove(gone);
    EXPECT_EQ(grid->Items()[1]->MainTransform()->pose.position.y, -65);
    EXPECT_EQ(grid->GetItemByUniqId(2), gone);  // the cell still exists, and its id leads to it
}
