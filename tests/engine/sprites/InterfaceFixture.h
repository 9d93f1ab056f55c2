#pragma once

#include <gtest/gtest.h>

#include "engine/device/Files.h"
#include "engine/drawing/ScreenArea.h"
#include "engine/input/RawInput.h"
#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/BoxCollider2D.h"
#include "engine/widgets/ClickableItem.h"
#include "engine/widgets/InterfaceCamera.h"
#include "engine/widgets/Widgets.h"

// A screen with one pixel for each unit, and fingers that touch it.
struct InterfaceTest : testing::Test {
    Ref<SceneObject> page;
    std::string heard;  // a word for each event

    InterfaceTest() {
        ScreenArea::Size(1920, 1080);
        const char* font = "/usr/share/fonts/truetype/roboto/unhinted/RobotoCondensed-Bold.ttf";
        FontData::Standard(Shared<FontData>::Make("test", Files::Read(font).value()));
        SceneObject::Create("Camera")->Add<InterfaceCamera>();
        page = SceneObject::Create("Page");
    }
    ~InterfaceTest() override { Frame::DestroyEverything(); }

    Ref<SceneObject> Make(const std::string& name, Vec3 at, Ref<SceneObject> parent = {}) {
        auto object = SceneObject::Create(name, parent ? parent : page);
        object->pose.position = at;
        return object;
    }

    // Its events are heard as "A:down A:up A:click A:release".
    Ref<ClickableItem> Item(const std::string& name, Vec3 at, Vec3 size, Ref<SceneObject> parent = {}) {
        auto object = Make(name, at, parent);
        object->Add<BoxCollider2D>()->size = size;
        auto item = object->Add<ClickableItem>();
        const auto hear = [&](ClickableItem::ItemEvent& event, std::string what) {
            event += {&*page, [=, this](Ref<ClickableItem>) { heard += (heard.empty() ? "" : " ") + name + ":" + what; }};
        };
        hear(item->OnDown, "down"), hear(item->OnUp, "up"), hear(item->OnClick, "click"), hear(item->OnRelease, "release");
        return item;
    }

    static void Frame() {
        RawInput::NextFrame();
        Widgets::TakeInput();
        StepFrame();
    }
    static void Finger(RawEvent::Kind kind, Vec2 at, int finger = 0) {
        RawInput::Take({kind, finger, at, {}});
        Frame();
    }
    static void Down(Vec2 at, int finger = 0) { Finger(RawEvent::Kind::FingerDown, at, finger); }
    static void Move(Vec2 at, int finger = 0) { Finger(RawEvent::Kind::FingerMove, at, finger); }
    static void Up(Vec2 at, int finger = 0) { Finger(RawEvent::Kind::FingerUp, at, finger); }
    std::string Tap(Vec2 at) {
        StepFrame(1);  // a tap that follows another too quickly may not count
        heard.clear();
        Down(at), Up(at);
        return heard;
    }
};
