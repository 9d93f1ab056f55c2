#include "game/gui/pages/HangarPage.h"

#include <gtest/gtest.h>

#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"
#include "game/foundation/events/Dispatcher.h"

namespace {
struct Page : HangarPage {
    std::string heard;
    void Create() override { heard += "create "; }
    void Init() override { heard += "init "; }
    void ProfileChanged() override { heard += "profile "; }
    void Show() override { heard += "show "; }
    void Hide() override { heard += "hide "; }
};
}

TEST(HangarPage, HearsOfEverythingInOrder) {
    const auto object = SceneObject::Create("Page");
    object->Active(false);
    SceneObject::Create("wrapper", object);  // what a page shows lies below this child, which may also be called "Wrapper"
    const auto page = object->Add<Page>();
    object->Active(true);
    const auto hears = [&](const auto& action) {
        page->heard.clear();
        action();
        return page->heard;
    };
    const auto profileComes = [] { Dispatcher::Send(EventId::ProfileInfoLoadedFromServer); };

    // 1. The page hears nothing before the hangar is ready.
    EXPECT_EQ(page->heard, "create ");
    EXPECT_EQ(hears([&] { page->SetActive(true), profileComes(); }), "");
    EXPECT_EQ(hears([] { Dispatcher::Send(EventId::AfterHangarInit); }), "init profile show ");
    EXPECT_EQ(hears([] { Dispatcher::Send(EventId::AfterHangarInit); }), "");

    // 2. A profile that comes while the page is hidden waits until it is shown, and two count as one.
    EXPECT_EQ(hears(profileComes), "profile ");
    EXPECT_EQ(hears([&] { page->SetActive(false), profileComes(), profileComes(); }), "hide ");
    EXPECT_EQ(hears([&] { page->SetActive(true); }), "profile show ");
    Frame::DestroyEverything();
}
