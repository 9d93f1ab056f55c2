#pragma once
#include <map>
#include <string>

#include "servers/gameserver/Json.h"

struct Context;

// Players and clans as the game shows them to others. A player's card is a few values of the profile that are stored beside it, so a list
// of a hundred players reads no profiles. All lists of one request share a `Cards`, so that each card is looked up once.
class Cards {
public:
    explicit Cards(const Context& context) : context(context) {}

    Json Player(int player);          // its "score" is the experience. Throws a Refusal if there is no such player
    Json Row(int player, int place);  // for a board: the card with place and country
    Json Clan(int clan);              // its "score" is that of all time

private:
    struct Card {
        Json player;
        std::string country;
    };
    const Card& CardOf(int player);

    const Context& context;
    std::map<int, Card> players;
    std::map<int, Json> clans;
};
