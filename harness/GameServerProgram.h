#pragma once

#include <fstream>

#include "game/foundation/tools/Json.h"
#include "harness/GameServerProcess.h"
#include "harness/TemporaryFolder.h"
#include "rules/Catalogues.h"

// The game server as a process, with a data folder of its own.
struct GameServerProgram {
    const TemporaryFolder own;
    const std::filesystem::path& folder = own.path;
    GameServerProcess program;

    static constexpr int allTutorials = 6;

    // Without `content`, it uses the game's own catalogues. By default, new players have done all tutorials and go straight to
    // the main menu.
    explicit GameServerProgram(const char* content = nullptr, int tutorialsDone = allTutorials)
        : program(folder, CopyOf(content ? content : PACKED_CONTENT, tutorialsDone).c_str()) {}
    ~GameServerProgram() { program.End(SIGTERM); }
    std::string Address() const { return "http://127.0.0.1:" + std::to_string(program.port); }
    std::string SigningKey() const {
        std::ifstream file(folder / "settings.json");
        return Json::parse(file)["signingKey"];
    }

private:
    std::filesystem::path CopyOf(const std::filesystem::path& packed, int tutorialsDone) const {
        const auto content = folder / "content";
        std::filesystem::create_directories(content);
        for (const char* part : {"catalogues", "texts"})
            if (exists(packed / part)) std::filesystem::copy(packed / part, content / part);
        std::ifstream file(packed / "catalogues/rules.json");
        Json rules = ReadCatalogue(std::string(std::istreambuf_iterator(file), {}));
        rules["newPlayer"]["tutorialsDone"] = tutorialsDone;
        rules["newPlayer"]["consumables"][1]["id"] = 4;  // a mine, which the tests rely on; players get something else
        std::ofstream(content / "catalogues/rules.json") << rules;
        std::filesystem::create_directory(folder / "catalogues");
        std::ofstream(folder / "catalogues/sales.json") << R"({"holidays": []})";  // whatever day it is
        return content;
    }
};
