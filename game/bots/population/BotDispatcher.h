#pragma once

#include <map>

#include "engine/objects/Component.h"
#include "game/bots/brain/BotBehaviours.h"

class VehicleController;

// The master's bots.
class BotDispatcher : public Component {
public:
    static inline Ref<BotDispatcher> Instance;
    static std::map<BotBehaviours, int> botTypePriorities;  // weights; set with each choice of a room

    static constexpr int firstBotId = 900;
    static bool IsBotId(int playerId) { return playerId >= firstBotId; }

    static int BotsCommonMask();  // the layers "Bot1" to "Bot9"
    static int GetNewBotLayer();  // one that no vehicle has; 0 and an error when all are taken
    static int GetBotsLayerMaskForTeam(int teamId);

    static void RemoveBot(const Ref<VehicleController>& bot, bool delayNext);  // the master's

    void WhenWoken() override { Instance = this; }
};
