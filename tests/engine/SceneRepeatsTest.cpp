#include <gtest/gtest.h>

#include <algorithm>
#include <cstdio>
#include <map>

#include "engine/content/SceneText.h"
#include "engine/math/Vec.h"

static std::string SettingOf(const SceneNode& node, const char* name) {
    for (const Setting& setting : node.settings)
        if (setting.name == name) return setting.value.text;
    return "";
}

static const std::vector<SceneNode> Things(const std::string& lines) {
    std::string text = "Map\n  Points\n    Point1 at=30,0,30\n  Things\n";
    return SceneText::Read("map.template", text + lines).roots[0].children[1].children;
}

TEST(SceneRepeats, ARowGoesOnWhereItsThingsLead) {
    const auto fence =
        Things("    Fence at=10,1,0 turn=0,90,0 : Row of=Board count=3 step=4,0,0 paint=red + Fan\n      Nail\n    Gate : Gate\n");
    ASSERT_EQ(fence.size(), 4u);
    EXPECT_EQ(fence[2].name, "Fence3");
    EXPECT_EQ(SettingOf(fence[2], "at"), "10,1,-8") << "two steps along the fence, which is turned by 90 degrees";
    EXPECT_EQ(SettingOf(fence[2], "turn"), "0,90,0");
    ASSERT_EQ(fence[2].parts.size(), 2u);
    EXPECT_EQ(fence[2].parts[0].kind, "Board");
    ASSERT_EQ(fence[2].parts[0].settings.size(), 1u) << "what isn't the row's goes to each";
    EXPECT_EQ(fence[2].children.size(), 1u);
}

TEST(SceneRepeats, WhatStandsOppositeIsTurnedAboutTheMiddle) {
    const auto halves = Things("    Both : Opposite\n      Post at=10,1,-20 turn=0,200,0 : Row of=Lamp count=2 step=0,0,5\n");
    ASSERT_EQ(halves.size(), 4u);
    EXPECT_EQ(SettingOf(halves[0], "at"), "10,1,-20");
    EXPECT_EQ(SettingOf(halves[2], "at"), "-10,1,20");
    EXPECT_EQ(SettingOf(halves[2], "turn"), "0,20,0");
    EXPECT_EQ(halves[2].name, "Post101") << "a bonus point's name holds its number, so the opposite one gets 100 more";
}

TEST(SceneRepeats, AWoodKeepsOffWhatElseIsThere) {
    const std::string house = "    House at=20,0,20 : House\n",
                      wood = "    Wood at=20,0,20 : Wood of=[Fir Birch] count=60 area=60,60 seed=2 apart=4 clear=9\n";
    const auto trees = Things(wood + house);
    ASSERT_GT(trees.size(), 30u);                  // of 60, because there isn't room for all
    std::vector<Vec2> places{{30, 30}, {20, 20}};  // the point and the house, whose line comes after the wood's
    std::map<std::string, int> kinds;
    for (const SceneNode& tree : trees) {
        if (tree.name == "House") continue;
        float x = 0, z = 0;
        ASSERT_EQ(std::sscanf(SettingOf(tree, "at").c_str(), "%f,0,%f", &x, &z), 2);
        EXPECT_LE(std::max(std::abs(x - 20), std::abs(z - 20)), 30.01f);
        for (size_t i = 0; i < places.size(); i++) EXPECT_GE((places[i] - Vec2{x, z}).Length(), i < 2 ? 8.99f : 3.99f);
        places.push_back({x, z});
        ++kinds[tree.parts[0].kind];
    }
    EXPECT_GT(std::min(kinds["Fir"], kinds["Birch"]), 10);
    EXPECT_EQ(SettingOf(Things(wood + house)[7], "at"), SettingOf(trees[7], "at")) << "each device must have the same wood";
}

TEST(SceneRepeats, MistakesAreNamed) {
    std::string nested = "A : Row of=B count=1 step=1,0,0\n";
    for (int i = 1; i < 40; i++) nested += std::string(size_t(i), ' ') + "A : Opposite\n";  // each doubles what is below it
    const std::pair<std::string, const char*> cases[] = {
        {"A : Row of=B step=1,0,0\n", "a Row needs 'count'"},
        {"A : Row of=B count=2 step=east\n", "found 'east'"},
        {"A at=1,2,3 : Wood of=B count=2 area=5\n", "expected 2 numbers"},
        {nested + std::string(40, ' ') + "B\n", "repeats more than"},
    };
    for (const auto& [text, mistake] : cases) {
        std::string told;
        try {
            SceneText::Read("map.template", text);
        } catch (const ContentMistake& error) {
            told = error.what();
        }
        EXPECT_NE(told.find(mistake), told.npos) << told << " for " << text.substr(0, 60);
    }
}
