// What it costs to read the game server's options, and to send an event to ten handlers.
#include <benchmark/benchmark.h>

#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/options/GameData.h"

namespace {
Json Repeated(int count, const char* text) {
    Json list = Json::array();
    const Json one = ParseJson(text);
    for (int id = 1; id <= count; ++id) {
        list.push_back(one);
        list.back()["id"] = id;
        list.back()["position"] = (id * 37) % count;  // mixed, so that there is something to sort
    }
    return list;
}

// 200 vehicles and 500 further records.
std::string Document() {
    const char* const levels = R"([{"primaryGain":1.5,"secondaryGain":0.5},{"primaryGain":3,"secondaryGain":1},{"primaryGain":4.5,
        "secondaryGain":1.5},{"primaryGain":6,"secondaryGain":2},{"primaryGain":7.5,"secondaryGain":2.5}])";
    std::string vehicle =
        R"({"id":0,"position":0,"tankName":"Vehicle","tankGroup":3,"tankType":"Medium","availabilityLevel":4,"hidden":0,"vip":0,
        "price":{"value":25000,"currency":"Silver"},"baseArmor":1200,"baseDamage":90,"baseRocketDamage":300,"baseSpeed":12.5,"baseROF":0.8,
        "baseIrcmRof":0.1)";
    for (const char* module : {"cannon", "reloader", "armor", "engine", "tracks"})
        vehicle += std::string(",\"") + module + "Upgrades\":" + levels;
    vehicle += "}";
    const char* const bodykit = R"({"id":0,"position":0,"lifetime":72,"armorGain":0.05,"damageGain":0.03,"speedGain":0,"rofGain":0.01,
        "pricesToGroups":[{"value":10,"currency":"Gold"},{"value":20,"currency":"Gold"},{"value":30,"currency":"Gold"}]})";
    const char* const consumable =
        R"({"id":0,"position":0,"name":"Kit","isHidden":false,"isVip":false,"price":{"value":500,"currency":"Silver"},
        "countToBuy":5,"maxInBattle":3,"firstDelay":5,"reloadTime":30,"duration":10,"icon":"kit","target":"None","lifetime":0,"isSuperWeapon":false,
        "effects":[{"parameter":"Speed","modifier":"Product","value":1.2}],"item":{"enabled":false}})";

    Json document =
        ParseJson(R"({"GameData":{},"SocialSettings":{},"BotSettings":{},"MatchmakerSettings":{"rules":[]},"TournamentAwards":{},
        "Chat":{},"ProfileInfo":{},"Maps":[],"ClanSettings":{},"DonateCatalog":[]})");
    document["TanksData"] = {{"tanks", Repeated(200, vehicle.c_str())},  {"modules", Json::array()},
                             {"patterns", Repeated(200, bodykit)},       {"decals", Repeated(200, bodykit)},
                             {"consumables", Repeated(100, consumable)}, {"kits", Json::array()}};
    return ToJsonString(document);
}

void ReadOptions(benchmark::State& state) {
    const std::string text = Document();
    const auto data = SceneObject::Create("GameData")->Add<GameData::GameData>();
    for (auto _ : state) {
        const JsonPrefs options(text);
        if (!GameData::LoadServerOptions(options)) state.SkipWithError("the document was refused");
    }
    state.counters["bytes"] = double(text.size());
}
BENCHMARK(ReadOptions)->Unit(benchmark::kMillisecond);

struct Counter : Component {
    int count = 0;
    void Add(int amount) { count += amount; }
};

void DeliverEventToTenHandlers(benchmark::State& state) {
    for (int i = 0; i < 10; ++i) {
        const auto counter = SceneObject::Create("Counter")->Add<Counter>();
        Dispatcher::Subscribe(EventId::ExperienceAcquired, counter, &Counter::Add, /*priority=*/i % 5);
    }
    for (auto _ : state) Dispatcher::Send(EventId::ExperienceAcquired, EventInfo_I(1));
    Frame::DestroyEverything();  // the library calls this function several times, and each call would add ten more handlers
}
BENCHMARK(DeliverEventToTenHandlers);
}

BENCHMARK_MAIN();
