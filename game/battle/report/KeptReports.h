#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"

namespace Http {
class Response;

// Reports of ended battles that the game server couldn't receive. The device keeps them and sends them as soon as the server answers, after
// the game's next start at the latest, so that nothing earned is lost.
class KeptReports : public Component {
public:
    static void Keep(int battleId, const std::vector<std::string>& events);
    static void Forget(int battleId);
    static std::string Battles();  // "12,15". The server gets this list when the game starts, and ends all other open battles

    void WhenWoken() override;

private:
    void SendNext();
    void OnAnswered();
    void OnFailed(const Response& answer);

    int sending = 0;       // the battle that is being reported; 0: none
    int failed = 0;        // the battle whose report failed last
    size_t sentCount = 0;  // how many of its events are on their way
};
}
