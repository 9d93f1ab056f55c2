// effect_picture OUT.png FILE.template: draws an effect at six moments after its start, with the packed models and templates. With
// EDITION=quillon in the environment, it takes those of that edition.
#include <fstream>
#include <iostream>
#include <sstream>

#include "engine/data/Templates.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/ScreenArea.h"
#include "engine/drawing/chip/Window.h"
#include "engine/drawing/scene/Camera.h"
#include "engine/drawing/scene/MeshRenderer.h"
#include "engine/drawing/scene/SceneDrawing.h"
#include "engine/models/MeshBuilder.h"
#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"
#include "tools/OpenResources.h"

int main(int count, char** arguments) {
    if (count != 3) {
        std::cerr << "effect_picture OUT.png FILE.template\n";
        return 2;
    }
    OpenResources(arguments[0]);
    Window window({.title = "Effect", .width = 1280, .height = 720, .inMemory = true, .samples = 4});
    Renderer renderer(window);
    ScreenArea::Size(window.Width(), window.Height());

    // 1. A meadow with a crate of one metre, to show the effect's size.
    MeshBuilder builder;
    builder.Add(Shapes::Box({60, 1, 60}), {{0, -0.5f, 0}}, {.colour = FromHex(0x8C9F50), .lightAtFoot = 1});  // no shade
    builder.Add(Shapes::Box({1, 1, 1}, 0.04f), {{2, 0.5f, 1}}, {.colour = FromHex(0xA9844F)});
    auto ground = SceneObject::Create("Ground")->Add<MeshRenderer>();
    ground->mesh = builder.Build("ground");
    auto camera = SceneObject::Create("Camera")->Add<Camera>();
    camera->object.pose = {{0, 3.5f, -11}, Quat::Euler(6, 0, 0)};

    std::stringstream text;
    text << std::ifstream(arguments[2]).rdbuf();
    auto place = SceneObject::Create("Place");
    place->pose.position = {0, 0.5f, 0};
    Templates::Build(arguments[2], text.str(), place);

    // 2. Moment after moment, each in its own part of the picture.
    constexpr float moments[] = {0.05f, 0.12f, 0.3f, 0.6f, 1.2f, 3};
    renderer.Begin();
    float time = 0;
    for (size_t i = 0; i < std::size(moments); i++) {
        for (; time < moments[i]; time += 0.02f) StepFrame(0.02);
        camera->screen = {float(i % 3) / 3, i < 3 ? 0.5f : 0, 1 / 3.f, 0.5f};
        SceneDrawing::Draw(renderer);
    }
    const bool saved = renderer.Screenshot().SavePng(arguments[1]);
    Frame::DestroyEverything();
    return saved ? 0 : 1;
}
