// scene_picture OUT.png FILE.scene [SECONDS]: what a scene's cameras see after that time, without any game.
#include <cstdlib>
#include <fstream>
#include <iostream>
#include <sstream>

#include "engine/content/Resources.h"
#include "engine/data/Templates.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/SceneDrawing.h"
#include "engine/drawing/Window.h"
#include "engine/objects/Frame.h"

int main(int count, char** arguments) {
    if (count < 3) {
        std::cerr << "scene_picture OUT.png FILE.scene [SECONDS]\n";
        return 2;
    }
    // The path is relative, so this has to run in the folder that holds build.
    Resources::Open("build/content/resources");
    Window window({.title = "Scene", .width = 1280, .height = 720, .inMemory = true, .samples = 4});
    Renderer renderer(window);
    std::stringstream text;
    text << std::ifstream(arguments[2]).rdbuf();
    Templates::Build(arguments[2], text.str());
    // Scene time passes in steps of 0.02 seconds, however long they take to compute: 1 second is
    // about 50 steps. Without SECONDS there is no step, and the scene is drawn as it was built.
    for (double time = 0; time < (count > 3 ? std::atof(arguments[3]) : 0); time += 0.02) StepFrame(0.02);
    renderer.Begin();
    SceneDrawing::Draw(renderer);
    const bool saved = renderer.Screenshot().SavePng(arguments[1]);
    // The objects go while the window and the renderer still exist.
    Frame::DestroyEverything();
    return saved ? 0 : 1;
}
