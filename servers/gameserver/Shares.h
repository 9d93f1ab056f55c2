#pragma once
#include <mutex>
#include <string_view>
#include <unordered_map>

#include "engine/net/Meter.h"

// Limits how much of something each client may use. A client without a name, "", has no limit.
class Shares {
public:
    Shares(double perSecond, double atOnce) : perSecond(perSecond), atOnce(atOnce) {}

    bool Take(std::string_view whose, double amount = 1);    // false: it exceeds the client's share, and nothing was taken
    bool Offers(std::string_view whose, double amount = 1);  // whether Take would succeed
    void Note(std::string_view whose, double amount);        // the client has already used this much, even if it exceeds the share

private:
    Meter& Of(std::string_view whose, double now);

    const double perSecond, atOnce;
    std::mutex mutex;                          // guards what follows
    std::unordered_map<size_t, Meter> askers;  // by hashes of their names, because strangers choose how long a name is
    size_t cleanAt = 0;                        // above this number of clients, those with a full share are forgotten
};

// Limits for each network address on what costs everybody else: per second, and at once. A whole school begins at the same time, and a
// phone company has thousands of players behind one address.
struct AddressShares {
    Shares newcomers{1, 300};             // new players, who take up disk space
    Shares messages{1, 60};               // to all players
    Shares rareMessages{0.5, 5};          // beyond `messages`, from players who write less than one a minute
    Shares mails{60.0 / 3600, 60};        // with a link to register an address
    Shares firstMails{6.0 / 3600, 5};     // beyond `mails`, to players who haven't had any lately
    Shares mailsBesides{1.0 / 86400, 1};  // to a mailbox that has had its mails for the day, whoever asked for them
};
