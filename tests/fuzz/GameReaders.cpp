#include "tests/fuzz/GameReaders.h"

#include <httplib.h>

#include "engine/animation/AnimationClip.h"
#include "engine/content/ContentBundle.h"
#include "engine/content/ContentManifest.h"
#include "engine/content/Resources.h"
#include "engine/content/SceneText.h"
#include "engine/content/SpriteTable.h"
#include "engine/device/Preferences.h"
#include "engine/drawing/MaterialText.h"
#include "engine/input/InputMap.h"
#include "engine/input/InputPlayer.h"
#include "engine/net/Digest.h"
#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"
#include "engine/web/WebForm.h"
#include "game/battle/report/BattleOptions.h"
#include "game/battle/report/BattleResult.h"
#include "game/bots/population/BotNames.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/options/GameData.h"
#include "game/foundation/options/JsonPrefs.h"
#include "game/foundation/tools/CacheManager.h"
#include "game/hangar/settings/Settings.h"
#include "game/hud/settings/UserRemapKeyboard.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/services/promotions/GameOffer.h"
#include "game/shop/bank/BankOffer.h"
#include "game/shop/bank/VIPOffer.h"
#include "game/social/chat/Chat.h"
#include "tests/game/link/GameServerProgram.h"

Json GoodAnswers(const char* content) {
    const GameServerProgram server(content);
    httplib::Client client(server.Address());
    Json answers;
    const auto ask = [&](const char* path, std::vector<std::pair<std::string, std::string>> fields) {
        WebForm form;
        for (const auto& [name, value] : fields) form.Add(name, value);
        if (!answers.empty()) form.Add("token", answers["/options/load"]["token"].get<std::string>());
        const auto answer = client.Post(path, {{"X-SIGNATURE", Digest({server.SigningKey(), form.Body()})}}, form.Body(), "text/plain");
        answers[path] = ParseJson(answer.value().body);
    };
    ask("/options/load", {{"SystemInfo", "{}"}});
    ask("/player/save", {{"data", "{}"}, {"timestamp", "1"}, {"lastTimestamp", "0"}});
    ask("/battle/start", {{"json", Json{{"mapId", answers["/options/load"]["options"]["Maps"][0]["mapId"]}, {"fuel", 1}}.dump()}});
    ask("/battle/events", {{"battleId", "1"}, {"events[]", R"({"eventId": 1, "path": "/battle/end", "place": 1})"}});
    ask("/chat/getMessages", {});
    ask("/statistics/setScore", {{"score", "1"}});
    for (const auto& [path, answer] : answers.items())
        if (answer.value("status", 0) != 1) throw std::runtime_error("the game server has refused " + path);
    return answers;
}

namespace {
void OpenGame() {
    Resources::Open(PACKED_CONTENT "/resources");
    InputMap::Load(Resources::Read("Input/Controls", "xml").value(), "Controls");
    SceneObject::Create("Game")->Add<Dispatcher>()->object.Add<GameData>();
    std::atexit(Frame::DestroyEverything);
}

// ---- The game server's answers: an object whose keys tell who reads each value

Json Shortened(Json node) {
    if (node.is_array() && node.size() > 2) node.erase(node.begin() + 2, node.end());
    if (node.is_structured())
        for (Json& child : node) child = Shortened(child);
    return node;
}

// The sections that must be there are, empty unless the input has them.
void ReadOptions(const Json& sections) {
    Json options = {{"MatchmakerSettings", {{"rules", Json::array()}}}};
    for (const char* name : {"GameData", "SocialSettings", "BotSettings", "TanksData", "TournamentAwards", "Chat", "ProfileInfo", "Maps",
                             "ClanSettings", "DonateCatalog"})
        options[name] = Json::object();
    options.update(sections);
    GameData::productCatalog = {};  // a game reads its options only once
    GameData::bankOffers.clear(), GameData::vipOffers.clear(), GameData::gamesOffers.clear();
    GameData::LoadServerOptions(JsonPrefs(options));
}

void ReadAnswer(const std::string& input) try {
    const Json answer = ParseJson(input);
    for (const auto& [kind, value] : answer.items()) {
        const JsonPrefs prefs(value);
        if (kind == "options") ReadOptions(value);
        if (kind == "profile") ProfileInfo::LoadProfile(value), ProfileInfo::PrepareForSave();
        if (kind == "changes" && value.is_object()) ProfileInfo::ApplyProfileChanges(value);
        if (kind == "start") BotNames{prefs}, Http::ReadQuest(prefs, "quest"), Http::BonusDispatcher::FromPrefs(prefs);
        if (kind == "end") Http::BattleResult::FromPrefs(prefs).Accuracy();
        if (kind == "chat") Tanks::Models::Chat{prefs};
        if (kind == "player") Tanks::Models::Player::Create(prefs).IsOnline();
    }
} catch (const std::exception&) {
    // The game logs it, and goes on.
}

Reader Answers() {
    OpenGame();
    const Json good = Shortened(GoodAnswers(PACKED_CONTENT));
    Reader reader{.read = ReadAnswer, .isJson = true};
    const auto add = [&](const char* kind, const Json& value) { reader.examples.push_back(Json{{kind, value}}.dump()); };
    for (const auto& [name, section] : good["/options/load"]["options"].items()) add("options", {{name, section}});
    for (const auto& [name, total] : good["/player/save"]["profile"]["data"].items()) add("changes", {{name, total}});
    add("profile", good["/player/save"]["profile"]);
    add("start", good["/battle/start"]);
    add("start", good["/battle/start"]["options"]["BonusDispatcher"]);
    add("end", good["/battle/events"]);
    add("chat", good["/chat/getMessages"]);
    add("player", good["/statistics/setScore"]);
    return reader;
}

// ---- Bundles: a whole file, or an asset's type and bytes on two lines, as they would come out of one with the right hashes

void ReadAsset(const std::string& type, const std::string& bytes) {
    if (type == "scene" || type == "template") SceneText::Read("asset", bytes);
    if (type == "sprites") SpriteTable::Parse(bytes).Find("a");
    if (type == "json") ContentManifest::Parse(bytes).NamesWithVariant();
    if (type == "material") MaterialText::Read("asset", bytes, "asset");
    if (type == "animation") AnimationClip::Read("asset", bytes);
}

void ReadBundle(const std::string& bytes) {
    const auto file = ScratchFolder() / "bundle";
    std::ofstream(file) << bytes;
    const auto bundle = ContentBundle::Open(file);
    bundle->Verify();
    for (const auto& asset : bundle->Assets()) bundle->Read(asset.name, asset.type);
}

std::string WithTable(const std::string& table) {
    return "bundle " + ContentHash::Of(table).Text() + " " + std::to_string(table.size()) + "\n" + table + "bytes";
}

void ReadContent(const std::string& input) try {
    const size_t end = std::min(input.find('\n'), input.size());
    const std::string type = input.substr(0, end), rest = input.substr(std::min(end + 1, input.size()));
    type.starts_with("bundle") ? ReadBundle(input) : type == "table" ? ReadBundle(WithTable(rest)) : ReadAsset(type, rest);
} catch (const ContentError&) {
} catch (const ContentMistake&) {
}

Reader Bundles() {
    OpenGame();
    const std::string table = Json::array({{"a", "txt", 5, ContentHash::Of("bytes").Text()}}).dump();
    Reader reader{{"table\n" + table, WithTable(table)}, ReadContent};
    std::map<std::string, int> taken;
    for (const char* file : {PACKED_CONTENT "/resources", PACKED_CONTENT "/Linux/Linux"}) {
        const auto bundle = ContentBundle::Open(file);
        for (const auto& asset : bundle->Assets())
            if (asset.length < 4000 && asset.type != "ogg" && asset.type != "png" && ++taken[asset.type] <= 12)
                reader.examples.push_back(asset.type + "\n" + bundle->Read(asset));
    }
    return reader;
}

// ---- The preferences' file, and those who read texts of their own making out of it

Reader PreferencesFile() {
    OpenGame();
    const auto file = ScratchFolder() / "preferences.json";
    const auto page = SceneObject::Create("Keys");
    page->Active(false);  // it has no list to fill
    const auto keys = page->Add<UserRemapKeyboard>();
    Reader reader{.isJson = true};
    const auto addExample = [&](const std::function<void()>& write) {
        std::ofstream(file) << "{}";
        Preferences::Open(file);
        write();
        Preferences::Flush();
        const Json all = Json::parse(std::ifstream(file));
        for (const auto& [key, value] : all.items()) reader.examples.push_back(Json{{key, value}}.dump());
    };
    addExample([&] { keys->SaveAllMaps(); });
    addExample(
        [] { CacheManager::Add("picture", "bytes"), Preferences::SetInt("GraphicsLevel", 2), Preferences::SetFloat("MusicVolume", 0.5f); });

    reader.read = [file, keys](const std::string& input) {
        std::ofstream(file) << input;
        std::filesystem::remove(file.string() + ".spare");
        Preferences::Open(file);
        keys->LoadAllMaps();
        InputMap::Update();
        CacheManager::Get("picture");
        CacheManager::ClearOutdatedCache();
        Settings::GraphicsLevel();
        Preferences::GetFloat("MusicVolume");
    };
    return reader;
}
}

const std::map<std::string, Reader (*)()> readers = {
    {"peers", Peers}, {"answers", Answers}, {"bundles", Bundles}, {"preferences", PreferencesFile}};
