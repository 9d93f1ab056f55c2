#include "game/bots/brain/BotController.h"

#include "game/peers/Peer.h"

void Bots::BeginRecord(VehicleController& bot) {
    if (BotDispatcher::Instance) BotDispatcher::Instance->UnregisterBotAI(bot.data->playerId);
    bot.limits = VehicleLimits::Of(bot.id);
    bot.limits.Bound(*bot.data);
    Peer::Of(bot) = {};
    Peer::Made(bot);
}
