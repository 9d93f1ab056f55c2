#pragma once
#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "servers/gameserver/Settings.h"
#include "servers/gameserver/Store.h"
#include "servers/gameserver/catalogue/Catalogue.h"

struct SignedAnswer {
    std::string body, signature;
};

// Answers the game's requests, whatever carries them here. May be called from many threads.
class GameServer {
public:
    GameServer(const std::filesystem::path& dataFolder, const std::filesystem::path& contentFolder,
               const std::string& translationsStamp = "");

    // `signature` is the one that came with the request. No answer for a wrong one: signing whatever a stranger sends would
    // make them signatures of their choice.
    std::optional<SignedAnswer> Answer(std::string_view path, std::string_view signature, std::string_view body);

    const Settings& TheSettings() const { return settings; }
    std::function<double()> clock;  // Unix seconds

private:
    Json Carry(std::string_view path, std::string_view signature, std::string_view body);
    Json StartRun(const class Form& form, Database& database);

    Settings settings;
    Catalogue catalogue;
    Json options;
    Store store;
};
