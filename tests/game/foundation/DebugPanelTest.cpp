#include "game/foundation/tools/DebugPanel.h"

#include <gtest/gtest.h>

#include "engine/content/Resources.h"
#include "engine/data/Templates.h"
#include "engine/device/Log.h"
#include "engine/objects/Frame.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ScrollableArea.h"

TEST(DebugPanel, ScrollsThroughAllMessages) {
    Resources::Open(PACKED_CONTENT "/resources");
    const auto panel = Templates::Load("Common/DebugPanel")->Copy()->Get<DebugPanel>();
    for (int i = 0; i < 500; ++i) DebugPanel::Log("message " + std::to_string(i));
    panel->Toggle();
    StepFrame();
    EXPECT_TRUE(panel->lines->text->starts_with("message 0\n"));

    panel->list->scrollBar->Value(1);
    StepFrame();
    EXPECT_TRUE(panel->lines->text->ends_with("message 499\n"));
    constexpr float oneLine = 40;  // units of the interface, at most: the first line may begin above the window
    EXPECT_NEAR(panel->lines->object.Position().y, panel->list->Window().Top(), oneLine) << "what is laid out stands in the window";

    panel->Clear();
    StepFrame();
    EXPECT_EQ(*panel->lines->text, "");
    Frame::DestroyEverything();
}

TEST(LogSceneObjectStateChange, TellsOfAnObjectThatIsHiddenFromAbove) {
    const Log::Record log;
    Templates::Build("test", "Menu\n    Box : LogSceneObjectStateChange").at(0)->Active(false);
    for (const char* change : {"enabled", "disabled"}) EXPECT_TRUE(log.Has(Log::Level::Error, std::string("Menu/Box was ") + change));
    Frame::DestroyEverything();
}
