#pragma once

#include <filesystem>
#include <fstream>
#include <map>
#include <string>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "game/foundation/events/EventId.h"

class VehicleController;
struct EventInfo;

// Watches a scripted battle. It writes down what happens, so that two runs can be compared, and logs an error for each bot that is
// pinned, lies on its side, flies in circles or has left the map.
class BattleWatch : public Component {
public:
    static inline Ref<BattleWatch> Instance;

    void Begin(const std::filesystem::path& file);
    double Seconds() const { return Now::time - start; }
    int HitsOfBots() const;
    void Judge();  // logs how everybody did, and an error for each bot that hasn't moved or hit, or if most crash

    void EachFrame() override;

private:
    struct Record {
        std::string name;
        bool isBot = false;
        bool isFighter = false;         // a bot that looks for enemies by itself
        float seconds = 0, metres = 0;  // in play
        int hits = 0, kills = 0, deaths = 0, points = 0;
        int crashes = 0;  // deaths without an attacker
        int scrapes = 0;  // of an aircraft, along the ground
        bool isScraping = false;
        bool isInPlay = false;
        Vec3 place;
        Vec3 anchor;                          // where it was when it last made progress
        float pinned = 0, longestPinned = 0;  // seconds that it has stayed near there
        float astray = 0;                     // seconds on its side, or off the map
    };
    void OnEvent(EventId id, EventInfo* info);
    void Follow(VehicleController& vehicle, Record& record);
    void CheckDriver(VehicleController& bot, Record& record);
    void CheckPilot(VehicleController& bot, Record& record);
    std::ostream& Line();

    std::ofstream events;
    double start = 0;
    int firstFrame = 0;
    std::map<int, Record> records;  // by player id, also of those who have left
};
