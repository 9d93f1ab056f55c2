#pragma once
#include <map>
#include <set>
#include <string>
#include <vector>

#include "servers/gameserver/Price.h"

// The parts of a profile that the game never sees as they are. What a struct's last line lists is stored, under these very names: a new
// field must be added there, too, and no field may be renamed. Days and weeks are numbered as in Calendar.h; 0 is "never". What was counted
// while the server's clock was ahead is put back by ForgetDaysToCome in Request.cpp.

// A week's award that is paid, and of which no save has said yet that the player has seen it.
struct WonAward {
    int week = 0;
    std::string area, areaName;
    int place = 0;
    bool gold = false;
    Amount amount = 0;
    bool operator==(const WonAward&) const = default;
    NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(WonAward, week, area, areaName, place, gold, amount)
};

// How far the player has got with all that is given once, once a day or once a week.
struct RewardState {
    int day = 0;  // the last on which the player was here: during a request, today
    int daysInARow = 0;
    int bonusFirstDay = 0, bonusLastDay = 0, bonusesTaken = 0;  // in the running cycle of daily bonuses
    int paidLevel = 1;                                          // the last one whose award he has got
    int kitGold = 0, kitGoldEndDay = 0, kitGoldLastDay = 0;     // a gold kit brings so much each day before its end; when it last did
    BattleIncome battlesToday;                                  // what today's battles have paid, without the share of VIP status
    int wheelTurns = 0;                                         // today
    int wheelSector = 0;                                        // drawn and not yet paid
    double wheelRestsUntil = 0;
    int paidQuest = 0;                      // the id of the last one; they rise
    int inviteDay = 0;                      // when he last got fuel for inviting friends
    std::map<int, int> firstBattles;        // by vehicle: the last day whose first battle has brought more experience
    int scoredWeek = 0, scoredForClan = 0;  // the week whose awards are still open, and the clan that the player fought for in it
    int lostWeek = 0;                       // a week that is over and has brought him no award: his row on its board may go
    std::vector<WonAward> wonAwards;
    bool operator==(const RewardState&) const = default;
    NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(RewardState, day, daysInARow, bonusFirstDay, bonusLastDay, bonusesTaken, paidLevel, kitGold,
                                                kitGoldEndDay, kitGoldLastDay, battlesToday, wheelTurns, wheelSector, wheelRestsUntil,
                                                paidQuest, inviteDay, firstBattles, scoredWeek, scoredForClan, lostWeek, wonAwards)
};

// The player's dealings with stores, networks, promotions, the chat and the support.
struct ServiceState {
    double firstVisit = 0;
    std::string country;  // that his first device has named. It stays, or he could be the best of another country each week
    bool termsAccepted = false;
    std::set<std::string> kitsBought;
    double storeOffersEnd = 0;                    // of the sale in which these were taken:
    std::map<std::string, int> storeOffersTaken;  // by the products' type
    std::string network, uid;                     // the last login that was linked: others see its picture
    std::set<std::string> socialActivity;         // what he has done in networks, such as "joined": each counts once
    int videosToday = 0, videosCanceled = 0;      // the canceled ones of all days, which are only counted
    BattleIncome incomeToDouble;                  // the last battle's, until a video has doubled it
    double adFreeUntil = 0;
    std::set<int> answeredNotifications;
    std::map<std::string, bool> offers;  // other games whose offer was clicked: whether the game is installed
    bool askedToRate = false, paidForRating = false;
    int unreadReplies = 0;
    double chatBanUntil = 0, chatBusyUntil = 0;  // each message makes him busy for some seconds, and he may be a few messages ahead
    bool operator==(const ServiceState&) const = default;
    NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(ServiceState, firstVisit, country, termsAccepted, kitsBought, storeOffersEnd,
                                                storeOffersTaken, network, uid, socialActivity, videosToday, videosCanceled, incomeToDouble,
                                                adFreeUntil, answeredNotifications, offers, askedToRate, paidForRating, unreadReplies,
                                                chatBanUntil, chatBusyUntil)
};
