// page_picture OUT.png FILE.scene [1280x720 [SECONDS [LANGUAGE]]]: draws a scene and its interface after that time, with the packed
// sprites, models and templates, and with the texts of content/bundles/common/localization. With EDITION=quillon in the environment, it
// takes the sprites, models and templates of that edition.
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <sstream>

#include "engine/data/Templates.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/ScreenArea.h"
#include "engine/drawing/SpriteBatch.h"
#include "engine/drawing/chip/Window.h"
#include "engine/drawing/scene/SceneDrawing.h"
#include "engine/objects/Frame.h"
#include "engine/objects/Scenes.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/Widgets.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/link/texts/LabelLocalizationAgent.h"
#include "tools/OpenResources.h"

static std::string ReadFile(const std::filesystem::path& file) {
    std::stringstream text;
    text << std::ifstream(file).rdbuf();
    return text.str();
}

// Fills in a language's texts without a server, bundles or the game's start.
static void Translate(const std::string& language) {
    std::map<std::string, std::string> texts;
    std::ifstream file("content/bundles/common/localization/" + language + ".txt");
    for (std::string line; std::getline(file, line);) {
        const size_t middle = line.find(" = ");
        if (line.starts_with('#') || middle == std::string::npos) continue;
        std::string& text = texts[line.substr(0, middle)] = line.substr(middle + 3);
        std::ranges::replace(text, '\\', '\n');  // as Localizer does
    }
    for (const auto& agent : Scenes::FindAll<LabelLocalizationAgent>(HiddenToo)) {
        const auto label = agent->object.Get<TextMesh>();
        if (!label) continue;
        if (!texts.contains(agent->Key())) std::cerr << language << " has no text '" << agent->Key() << "'\n";
        label->text = texts[agent->Key()];
    }
}

int main(int count, char** arguments) {
    int width = 1280, height = 720;
    if (count < 3 || (count > 3 && std::sscanf(arguments[3], "%dx%d", &width, &height) != 2)) {
        std::cerr << "page_picture OUT.png FILE.scene [1280x720 [SECONDS [LANGUAGE]]]\n";
        return 2;
    }
    OpenResources(arguments[0]);

    Window window({.title = "Page", .width = width, .height = height, .inMemory = true, .samples = 4});
    Renderer renderer(window);
    ScreenArea::Size(width, height);
    ProfileInfo::gold = 1250;  // so that pages have something to show
    ProfileInfo::silver = 348900;
    Templates::Build(arguments[2], ReadFile(arguments[2]));
    Translate(count > 5 ? arguments[5] : "English");
    StepFrame();
    for (double time = 0; count > 4 && time < std::atof(arguments[4]); time += 1.0 / 60) StepFrame();

    SpriteBatch batch;
    Widgets::Draw(batch);
    renderer.Begin();
    SceneDrawing::Draw(renderer);
    renderer.Draw(batch);
    const bool saved = renderer.Screenshot().SavePng(arguments[1]);
    Frame::DestroyEverything();
    return saved ? 0 : 1;
}
