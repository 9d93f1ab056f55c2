#pragma once
#include <mutex>
#include <string_view>
#include <unordered_map>

#include "engine/net/Meter.h"

// Limits how much of something each asker may use. Nobody in particular, "", may use as much as he likes.
class Shares {
public:
    Shares(double perSecond, double atOnce) : perSecond(perSecond), atOnce(atOnce) {}

    bool Take(std::string_view whose, double amount = 1);    // false: it is more than his share, and he has taken nothing
    bool Offers(std::string_view whose, double amount = 1);  // whether Take would succeed
    void Note(std::string_view whose, double amount);        // he has used so much already, be it more than his share

private:
    Meter& Of(std::string_view whose, double now);

    const double perSecond, atOnce;
    std::mutex mutex;                          // guards what follows
    std::unordered_map<size_t, Meter> askers;  // by their names' hashes, since strangers choose how long a name is
    size_t cleanAt = 0;                        // so many askers are too many: those with a full share are forgotten
};

// What each address may cause that all others pay for: so much a second, and so much at once. A school begins at once, and a phone company
// has thousands behind one address.
struct AddressShares {
    Shares newcomers{1, 300};             // new players, who take room on the disk
    Shares messages{1, 60};               // to all players
    Shares rareMessages{0.5, 5};          // beyond `messages`, from players who write less than one a minute
    Shares mails{60.0 / 3600, 60};        // with a link to register an address
    Shares firstMails{6.0 / 3600, 5};     // beyond `mails`, to players who have had none of late
    Shares mailsBesides{1.0 / 86400, 1};  // to a mailbox that has had its mails of the day, whoever asked for them
};
