#pragma once

// Tells bots from people by their player ids. BotDispatcher derives from it, and creates the bots.
class PlayerIds {
public:
    static constexpr int DEFAULT_BOT_ID = 900;  // a bot's player id is this plus the id of its NetworkView
    static bool IsBotId(int playerId) { return playerId >= DEFAULT_BOT_ID; }
};
