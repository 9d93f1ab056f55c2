#pragma once
#include <map>
#include <set>
#include <string>
#include <vector>

#include "servers/gameserver/Price.h"

// The parts of a profile that the game never sees in this form. The fields in a struct's last line are stored under these very names: add
// new fields there, too, and rename none. Days and weeks are numbered as in Calendar.h; 0 is "never". ForgetDaysToCome in Request.cpp
// corrects what was counted while the server's clock was ahead.

// A week's award that has been paid, but that the player hasn't seen yet, as far as the game's saves tell.
struct WonAward {
    int week = 0;
    std::string area, areaName;
    int place = 0;
    bool gold = false;
    Amount amount = 0;
    bool operator==(const WonAward&) const = default;
    NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(WonAward, week, area, areaName, place, gold, amount)
};

// How far the player has got with everything that is given once, once a day or once a week.
struct RewardState {
    int day = 0;  // the last day on which the player was here; during a request, today
    int daysInARow = 0;
    int bonusFirstDay = 0, bonusLastDay = 0, bonusesTaken = 0;  // in the current cycle of daily bonuses
    int paidLevel = 1;                                          // the last level whose award was paid
    int kitGold = 0, kitGoldEndDay = 0, kitGoldLastDay = 0;     // a gold kit pays this each day before its end; the last day that was paid
    BattleIncome battlesToday;                                  // what today's battles have paid, without the extra share for VIP status
    int wheelTurns = 0;                                         // today
    int wheelSector = 0;                                        // drawn, but not paid yet
    double wheelRestsUntil = 0;
    int paidQuest = 0;                      // the id of the last one; they rise
    int inviteDay = 0;                      // when the player last got fuel for inviting friends
    std::map<int, int> firstBattles;        // for each vehicle, the last day on which its first battle brought more experience
    int scoredWeek = 0, scoredForClan = 0;  // the week whose awards are still open, and the clan that the player fought for in it
    int lostWeek = 0;                       // a week that is over and brought no award: the player's row on its board may go
    std::vector<WonAward> wonAwards;
    bool operator==(const RewardState&) const = default;
    NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(RewardState, day, daysInARow, bonusFirstDay, bonusLastDay, bonusesTaken, paidLevel, kitGold,
                                                kitGoldEndDay, kitGoldLastDay, battlesToday, wheelTurns, wheelSector, wheelRestsUntil,
                                                paidQuest, inviteDay, firstBattles, scoredWeek, scoredForClan, lostWeek, wonAwards)
};

// The player's dealings with stores, networks, promotions, the chat and the support.
struct ServiceState {
    double firstVisit = 0;
    std::string country;  // named by the player's first device, and never changed: otherwise they could lead another country each week
    bool termsAccepted = false;
    std::set<std::string> kitsBought;
    double storeOffersEnd = 0;                    // the end of the sale to which storeOffersTaken belongs
    std::map<std::string, int> storeOffersTaken;  // by product type
    std::string network, uid;                     // the last login that was linked: others see its picture
    std::set<std::string> socialActivity;         // what the player has done in networks, such as "joined": each counts once
    int videosToday = 0, videosCanceled = 0;      // those canceled on all days, which are only counted
    BattleIncome incomeToDouble;                  // the last battle's, until a video has doubled it
    double adFreeUntil = 0;
    std::set<int> answeredNotifications;
    std::map<std::string, bool> offers;  // clicked offers of other games: whether the game is installed
    bool askedToRate = false, paidForRating = false;
    int unreadReplies = 0;
    double chatBanUntil = 0, chatBusyUntil = 0;  // each message takes up some seconds, and the player may be a few messages ahead
    bool operator==(const ServiceState&) const = default;
    NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(ServiceState, firstVisit, country, termsAccepted, kitsBought, storeOffersEnd,
                                                storeOffersTaken, network, uid, socialActivity, videosToday, videosCanceled, incomeToDouble,
                                                adFreeUntil, answeredNotifications, offers, askedToRate, paidForRating, unreadReplies,
                                                chatBanUntil, chatBusyUntil)
};
