#pragma once
#include <optional>
#include <string>
#include <vector>

struct Context;
struct Language;
struct Profile;

// E-mail accounts. An address, in any letter case, belongs to the player for whom a mailed link was used first. Until then it gives access
// to nobody's profile, and others may register it, too. The server makes the passwords, and shows one only to whoever opens such a link.

void RegisterAddress(const Context& context, const Profile& player, const std::string& email);       // mails a link, or throws a Refusal
int PlayerOfAccount(const Context& context, const std::string& email, const std::string& password);  // a wrong pair throws a Refusal

// For a lost password. The answer doesn't tell whether the address is known.
void MailPasswordLink(const Context& context, const std::string& email, Language language);

// A mailed link makes a new password once, or twice after a double tap. While the address belongs to nobody, the link's page lists the
// players who have asked for it, and whoever can read the mailbox says which of them they are.
struct PasswordLink {
    std::string email;
    int holder = 0;            // the player who owns the address; 0: nobody yet
    std::vector<int> askedBy;  // players who have asked for the address, while it has no holder
};
std::optional<PasswordLink> FindPasswordLink(const Context& context, const std::string& code);

// Returns the new password; none if the link is no longer valid. An address without a holder goes to `player`, if they have asked for it.
std::optional<std::string> UsePasswordLink(const Context& context, const std::string& code, int player);
