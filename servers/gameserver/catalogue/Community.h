#pragma once
#include "servers/gameserver/catalogue/Section.h"

// community.json: the rules of chat, clans and friends.
struct Community {
    int levelToChat = 1, levelToComplain = 1;
    bool complaints = true;
    int banSeconds = 0;
    double secondsAMessage = 0;  // a player may write one message in this time,
    int messagesInARow = 1;      // and be this many messages ahead
    int mostClanMembers = 0, mostFriends = 0;

    // Adds its sections to the document that the game reads at its start.
    static Community Read(const Section& file, Json& options);
};
