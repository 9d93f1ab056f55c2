// page_picture OUT.png FILE.scene [1280x720 [SECONDS]]: what a scene and its interface look like after that time, with
// packed sprites, models and templates.
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <sstream>

#include "engine/content/Resources.h"
#include "engine/data/Templates.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/SceneDrawing.h"
#include "engine/drawing/SpriteBatch.h"
#include "engine/drawing/Window.h"
#include "engine/objects/Frame.h"
#include "engine/sprites/Sprites.h"

static std::string ReadFile(const std::filesystem::path& file) {
    std::stringstream text;
    text << std::ifstream(file).rdbuf();
    return text.str();
}

int main(int count, char** arguments) {
    int width = 1280, height = 720;
    if (count < 3 || (count > 3 && std::sscanf(arguments[3], "%dx%d", &width, &height) != 2)) {
        std::cerr << "page_picture OUT.png FILE.scene [1280x720 [SECONDS]]\n";
        return 2;
    }
    Resources::Open(std::filesystem::canonical(arguments[0]).parent_path().parent_path() / "content/resources");

    Window window({.title = "Page", .width = width, .height = height, .inMemory = true, .samples = 4});
    Renderer renderer(window);
    Sprites::ScreenSize(width, height);
    Templates::Build(arguments[2], ReadFile(arguments[2]));
    StepFrame();
    for (double time = 0; count > 4 && time < std::atof(arguments[4]); time += 1.0 / 60) StepFrame();

    SpriteBatch batch;
    Sprites::Draw(batch);
    renderer.Begin();
    SceneDrawing::Draw(renderer);
    renderer.Draw(batch);
    const bool saved = renderer.Screenshot().SavePng(arguments[1]);
    Frame::DestroyEverything();
    return saved ? 0 : 1;
}
