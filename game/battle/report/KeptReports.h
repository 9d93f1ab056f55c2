#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"

namespace Http {
class Response;

// What the game server wasn't there to hear of a battle that has ended. The device keeps it and tells it as soon as the server
// answers, after the game's next start at the latest, so that nothing earned is lost.
class KeptReports : public Component {
public:
    static void Keep(int battleId, const std::vector<std::string>& events);
    static void Forget(int battleId);
    static std::string Battles();  // "12,15". At the start the server hears of them, and ends all others that are open

    void WhenWoken() override;

private:
    void SendNext();
    void OnAnswered();
    void OnFailed(const Response& answer);

    int sending = 0;       // the battle that is being told; 0: none
    int failed = 0;        // the battle that couldn't be told the last time
    size_t sentCount = 0;  // how many of its events are on their way
};
}
