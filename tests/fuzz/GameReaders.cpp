#include "tests/fuzz/GameReaders.h"

#include <fcntl.h>
#include <httplib.h>

#include <climits>

#include "engine/animation/AnimationClip.h"
#include "engine/content/ContentBundle.h"
#include "engine/content/ContentManifest.h"
#include "engine/content/Resources.h"
#include "engine/content/SceneText.h"
#include "engine/content/SpriteTable.h"
#include "engine/device/Log.h"
#include "engine/device/Preferences.h"
#include "engine/drawing/chip/MaterialText.h"
#include "engine/input/InputMap.h"
#include "engine/input/InputPlayer.h"
#include "engine/models/ModelText.h"
#include "engine/net/Digest.h"
#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"
#include "engine/web/WebForm.h"
#include "game/battle/report/BattleOptions.h"
#include "game/battle/report/BattleResult.h"
#include "game/battle/report/BotNames.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/hangar/settings/UserRemapKeyboard.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/profile/DeviceSettings.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/requests/CacheManager.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/options/GameData.h"
#include "game/services/GameDataServices.h"
#include "game/services/promotions/GameOffer.h"
#include "game/shop/bank/BankOffer.h"
#include "game/shop/bank/VIPOffer.h"
#include "game/shop/lots/GameDataSales.h"
#include "game/social/chat/Chat.h"
#include "game/vehicles/looks/SpecialObject.h"
#include "harness/GameServerProgram.h"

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
    for (const auto& [path, answer] : answers.items())
        if (answer.value("status", 0) != 1) throw std::runtime_error("the game server has refused " + path);
    return answers;
}

namespace {
void OpenGame() {
    Resources::Open(PACKED_CONTENT "/resources");
    SceneObject::Create("Game")->Add<Dispatcher>()->object.Add<GameData::GameData>();
    std::atexit(Frame::DestroyEverything);
}

// An input's first line tells what the rest is.
std::pair<std::string, std::string> KindAndRest(const std::string& input) {
    const size_t end = std::min(input.find('\n'), input.size());
    return {input.substr(0, end), input.substr(std::min(end + 1, input.size()))};
}

// Creating a new file each time would take longer than most readers do.
void Overwrite(const std::filesystem::path& file, std::string_view bytes) {
    const int handle = open(file.c_str(), O_WRONLY | O_CREAT, 0600);
    const bool isWritten = write(handle, bytes.data(), bytes.size()) == ssize_t(bytes.size()) && ftruncate(handle, bytes.size()) == 0;
    close(handle);
    if (!isWritten) throw std::runtime_error(file.string() + " can't be written");
}

// ---- The game server's answers

Json Shortened(Json node, size_t longestList) {
    if (node.is_array() && node.size() > longestList) node.erase(node.begin() + longestList, node.end());
    if (node.is_structured())
        for (Json& child : node) child = Shortened(child, longestList);
    return node;
}

// Returns each member alone in an object. Long objects are taken apart in their turn, and other long values are shortened.
std::vector<Json> Pieces(const Json& object) {
    std::vector<Json> pieces;
    for (const auto& [key, value] : object.items()) {
        const bool isLong = value.dump().size() > 500;
        if (isLong && value.is_object())
            for (const Json& piece : Pieces(value)) pieces.push_back({{key, piece}});
        else
            pieces.push_back({{key, isLong ? Shortened(value, 1) : value}});
    }
    return pieces;
}

// Adds the required sections that are missing, without content.
Json WithAllSections(Json options) {
    for (const char* name : {"GameData", "SocialSettings", "BotSettings", "TanksData", "TournamentAwards", "Chat", "ProfileInfo", "Maps",
                             "ClanSettings", "DonateCatalog"})
        options.emplace(name, nullptr);
    if (!options.contains("MatchmakerSettings")) options["MatchmakerSettings"]["rules"] = Json::array();
    return options;
}

// Hands the answer to the part of the game that asks for this kind.
void TakeAnswer(const std::string& kind, const JsonPrefs& answer) try {
    GameData::productCatalog = {};  // a game reads its options only once
    GameData::bankOffers.clear();
    GameData::vipOffers.clear();
    GameData::gamesOffers.clear();
    GameData::offerCheckboxes.clear();

    if (kind == "run") GameData::ReadAnswer(answer);
    if (kind == "options") GameData::LoadServerOptions(JsonPrefs(WithAllSections(answer.ValueObjectDict("options"))));
    if (kind == "profile" && ProfileInfo::LoadProfile(answer.ValueObjectDict("profile"))) ProfileInfo::PrepareForSave();
    if (kind == "start") {
        BotNames{answer};
        Http::ReadQuest(answer, "quest");
        Http::BonusDispatcher::FromPrefs(JsonPrefs(answer.ValueObjectDict("options/BonusDispatcher")));
    }
    if (kind == "end") Http::BattleResult::FromPrefs(answer).Accuracy();
    if (kind == "chat") Tanks::Models::Chat{answer};
    if (kind == "player") Tanks::Models::Player::Create(answer).IsOnline();
} catch (const std::exception&) {
    // The game logs it, and goes on.
}

// Even damaged answers are signed, like those of a server that has gone wrong. Only "forged" and "unsigned" ones aren't.
void ReadAnswer(const std::string& input) {
    auto [kind, body] = KindAndRest(input);
    constexpr const char* header = Http::Manager::signatureHeader;
    WebHeaders headers = {{header, kind == "forged" ? "0" : Digest({GameData::AuthenticationKey(), "asked", body})}};
    if (kind == "unsigned") headers.clear();

    Http::Request request("/");
    request.Headers[header] = "asked";
    request.Result = WebRequest::Answered(kind == "closed" ? 503 : 200, std::move(headers), std::move(body));
    Http::Manager::useDebugOutput = input.size() % 32 == 0;  // logs some of them, too
    if (const Http::Response response(request); !response.HaveErrors) TakeAnswer(kind, response.Prefs);
    Log::ForgetSecrets();  // a real game has only a few
}

Reader Answers() {
    OpenGame();
    Json good = Shortened(GoodAnswers(PACKED_CONTENT), 2);
    Reader reader{.read = ReadAnswer, .form = Damage::Form::Text};
    const auto add = [&](const std::string& kind, Json answer) {
        answer.emplace("status", 1);
        reader.examples.push_back(kind + "\n" + answer.dump());
    };

    // 1. The first answer in a run, which is too long to be damaged as a whole.
    const Json options = std::exchange(good["/options/load"]["options"], WithAllSections(Json::object()));
    good["/options/load"].update({{"device", "a device"}, {"token", "a token"}, {"time", 1'800'000'000}});
    add("run", good["/options/load"]);
    add("run", {{"version", "0"}, {"time", LLONG_MAX}});
    for (const Json& piece : Pieces(options)) add("options", {{"options", piece}});
    add("options",
        {{"options", Shortened({{"DonateCatalog", options["DonateCatalog"]}, {"DiscountOfferItems", options["DiscountOfferItems"]}}, 1)}});

    // 2. What any answer may bring: changes of the profile, and refusals.
    for (const Json& piece : Pieces(good["/player/save"]["profile"]["data"])) add("any", {{"profileChanges", piece}});
    for (const auto error : {Http::Error::PlayerUnknownToken, Http::Error::PlayerEulaNotAccepted, Http::Error::PlayerBanned})
        add("any", {{"status", 0}, {"error", int(error)}, {"banned", true}});
    for (const char* kind : {"closed", "forged", "unsigned"})
        add(kind, {{"status", 0}, {"error", 7}, {"message", "Later"}, {"token", "a"}});

    // 3. The other answers.
    good["/player/save"]["profile"]["data"].update({{"Achievements", {{"a", 1}}},
                                                    {"SocialActivity", {"joined"}},
                                                    {"GameMode", 1},
                                                    {"LanguageIndex", 1},
                                                    {"OverallBattleStatisticsJson", R"({"a":1})"}});
    add("profile", good["/player/save"]);
    add("start", good["/battle/start"]);
    add("end", good["/battle/events"]);

    // 4. Answers that a new player doesn't get.
    std::ifstream lines("tests/fuzz/answers.txt");
    for (std::string kind, answer; lines >> kind && std::getline(lines, answer);) add(kind, Json::parse(answer));
    return reader;
}

// ---- Bundles: a whole file, or an asset's type and bytes, as they would come out of one with the right hashes

void ReadAsset(const std::string& type, const std::string& bytes) {
    constexpr int mostFaces = 420;  // enough for the smallest model with a line "archipelago"; larger models only take longer
    if (type == "scene" || type == "template") SceneText::Read("asset", bytes);
    if (type == "sprites") SpriteTable::Parse(bytes).Find("a");
    if (type == "json") ContentManifest::Parse(bytes).NamesWithVariant();
    if (type == "material") MaterialText::Read("asset", bytes, "asset");
    if (type == "animation") AnimationClip::Read("asset", bytes);
    if (type == "model") ModelText::Read("asset", bytes, "asset", mostFaces);
}

void ReadBundle(const std::string& bytes) {
    static const auto file = ScratchFolder() / "bundle";
    Overwrite(file, bytes);
    const auto bundle = ContentBundle::Open(file);
    bundle->Verify();
    for (const auto& asset : bundle->Assets()) bundle->Read(asset.name, asset.type);
}

std::string WithTable(const std::string& table) {
    return "bundle " + ContentHash::Of(table).Text() + " " + std::to_string(table.size()) + "\n" + table + "bytes";
}

void ReadContent(const std::string& input) try {
    const auto [type, rest] = KindAndRest(input);
    type.starts_with("bundle") ? ReadBundle(input) : type == "table" ? ReadBundle(WithTable(rest)) : ReadAsset(type, rest);
} catch (const ContentError&) {
} catch (const ContentMistake&) {
}

std::string WithFewRecords(const std::string& text) {
    Json lists = Json::parse(text);
    for (Json& list : lists)
        if (list.is_array()) list = {list.front(), list.back()};
    return lists.dump();
}

Reader Bundles() {
    OpenGame();
    const std::string table = Json::array({{"a", "txt", 5, ContentHash::Of("bytes").Text()}}).dump();
    Reader reader{{"table\n" + table, WithTable(table)}, ReadContent, Damage::Form::Text};

    // 1. Short assets of the game, up to these numbers of each type, and some that can be made short.
    std::map<std::string, int> left = {{"scene", 12}, {"template", 24}, {"sprites", 1}, {"material", 12}, {"animation", 12}};
    const auto resources = ContentBundle::Open(PACKED_CONTENT "/resources"), manifest = ContentBundle::Open(PACKED_CONTENT "/Linux/Linux");
    for (const auto& asset : resources->Assets()) {
        if (!left[asset.type]) continue;
        const std::string bytes = asset.type == "sprites" ? WithFewRecords(resources->Read(asset)) : resources->Read(asset);
        if (bytes.size() < 1000) {
            reader.examples.push_back(asset.type + "\n" + bytes);
            --left[asset.type];
        }
    }
    reader.examples.push_back("json\n" + WithFewRecords(manifest->Read(manifest->Assets().at(0))));

    // 2. Every kind of line of a model.
    std::ifstream models("tests/fuzz/models.txt");
    for (std::string model; std::getline(models, model, ';');)
        reader.examples.push_back("model" + model);  // which begins with a line break
    return reader;
}

// ---- The preferences' file, and the code that keeps texts of its own making in it

// The game's own Controls.xml has so many keys that storing them again would take nearly all the time.
constexpr const char* fewControls = R"(<controls>
    <category id="1" name="Tank"/> <behavior id="0" sensitivity="1" deadZone="0.1" buttonThreshold="0.5"/>
    <action id="0" name="Fire"/> <action id="20" name="Move" positive="On" negative="Back"/>
    <map controller="Keyboard" category="Tank">
        <key name="Space" action="Fire"/> <key name="W" action="Move +"/> <key name="S" action="Move -"/>
    </map>
</controls>)";

Reader PreferencesFile() {
    OpenGame();
    InputMap::Load(fewControls, "Controls");
    const auto file = ScratchFolder() / "preferences.json", spare = ScratchFolder() / "preferences.json.spare";
    const auto page = SceneObject::Create("Keys");
    page->Active(false);  // it has no list to fill
    const auto keys = page->Add<UserRemapKeyboard>();

    Reader reader{.form = Damage::Form::Text};
    const auto addExample = [&](const std::function<void()>& write) {
        Overwrite(file, "{}");
        Preferences::Open(file);
        write();
        Preferences::Flush();
        reader.examples.push_back(Json::parse(std::ifstream(file)).dump());
    };
    addExample([&] { keys->SaveAllMaps(); });
    addExample([] {
        Preferences::SetText("picture", "Ynl0ZXM=");
        Preferences::SetText("expirationData", R"({"picture":4e9,"old":1})");
    });
    addExample([] {
        Preferences::SetInt("GraphicsLevel", 2);
        Preferences::SetFloat("MusicVolume", 0.5f);
    });

    reader.read = [file, spare, keys](const std::string& input) {
        Overwrite(file, input);
        unlink(spare.c_str());
        Preferences::Open(file);
        // Open has moved an unreadable file away. Without stored keys LoadAllMaps only stores the standard ones.
        if (input.find("dataType=") != input.npos && std::filesystem::exists(file)) {
            InputMap::GetPlayer(0)->LoadDefaultMaps(ControllerType::Keyboard);
            keys->LoadAllMaps();
            InputMap::Update();
        }
        CacheManager::Get("picture");
        CacheManager::ClearOutdatedCache();
        DeviceSettings::GraphicsLevel();
        Preferences::GetFloat("MusicVolume");
    };
    return reader;
}
}

const std::map<std::string, Reader (*)()> readers = {
    {"peers", OtherPlayers}, {"answers", Answers}, {"bundles", Bundles}, {"preferences", PreferencesFile}};
