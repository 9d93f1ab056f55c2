#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/drawing/Renderer.h"
#include "engine/drawing/Window.h"
#include "tests/engine/drawing/BattlePicture.h"

TEST(Picture, Battle) {
    Window window({.title = "Test", .width = 1280, .height = 720, .inMemory = true});
    Renderer renderer(window);
    BattlePicture battle;
    renderer.Begin();
    renderer.Draw(battle.view, battle.solids, battle.particles);
    renderer.Draw(battle.sprites);
    const Image picture = renderer.Screenshot();
    if (const char* file = std::getenv("PICTURE")) picture.SavePng(file);
}
