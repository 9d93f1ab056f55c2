#pragma once

#include <fstream>

#include "game/foundation/options/Json.h"
#include "tests/gameserver/Program.h"

// The game server itself, with a new folder.
struct GameServerProgram {
    std::filesystem::path folder = testing::TempDir() + "gameserver-" + std::to_string(getpid());
    Program program;

    explicit GameServerProgram(const char* content = nullptr) : program(folder, content) {}  // none: the game's own catalogues
    ~GameServerProgram() {
        program.End(SIGTERM);
        std::filesystem::remove_all(folder);
    }
    std::string Address() const { return "http://127.0.0.1:" + std::to_string(program.port); }
    std::string SigningKey() const {
        std::ifstream file(folder / "settings.json");
        return Json::parse(file)["signingKey"];
    }
};
