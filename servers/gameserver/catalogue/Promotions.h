#pragma once
#include <map>
#include <string>
#include <vector>

#include "servers/gameserver/catalogue/Reward.h"
#include "servers/gameserver/wording/Language.h"

// The game's names for the ad networks that work, and for the places where an ad may be shown unasked.
inline constexpr const char* adNetworks[] = {"ChartBoost"};
inline constexpr const char* adPlaces[] = {"beforeBattle", "afterBattle", "onQuit"};

// A text in all languages. English stands in for those that its writer has left out.
struct Wording {
    std::map<int, std::string> byLanguage;
    const std::string& In(Language language) const { return byLanguage.at(language.index); }
};

struct NotificationEntry {
    int id = 0, level = 1;
    double from = 0, until = 0;  // Unix seconds
    Wording header, text;
    std::string picture;
    Json buttons;                 // as the game reads them
    std::vector<Reward> rewards;  // for the button "Acquire"
};

// A reward for installing another game.
struct OfferEntry {
    std::string id;
    bool enabled = false;
    Price reward;
};

// promotions.json: what a player is offered beside the shops.
struct Promotions {
    std::string videoNetwork;
    int videosADay = 0;
    int videoDeliverySeconds = 0;  // a video delivers a module that is due within this time
    int adFreeDays = 0;            // after a purchase
    Price forLinking, forJoining, forRating;
    std::vector<OfferEntry> offers;
    std::map<int, NotificationEntry> notifications;

    // Adds its sections to the document that the game reads at its start.
    static Promotions Read(const Section& file, Json& options, std::vector<std::string>& doubts);
};
