#pragma once
#include <optional>
#include <string>
#include <vector>

struct Context;
struct Language;
struct Profile;

// E-mail accounts. An address, in any letter case, belongs to the player whose mailed link was used first; until then it opens the way to
// nobody's profile, and others may register it too. Passwords are made here, and shown to nobody but who opens such a link.

void RegisterAddress(const Context& context, const Profile& player, const std::string& email);       // mails a link, or refuses
int PlayerOfAccount(const Context& context, const std::string& email, const std::string& password);  // or a refusal

// For a lost password. Nothing tells the asker whether the address is known.
void MailPasswordLink(const Context& context, const std::string& email, Language language);

// A mailed link makes a new password once, or twice for a double tap. While the address is nobody's, the link's page lists the players who
// want it, and whoever can read the mailbox says which of them he is.
struct PasswordLink {
    std::string email;
    int holder = 0;            // the player whose address it is; 0: nobody's yet
    std::vector<int> askedBy;  // the players who want the address, while it has no holder
};
std::optional<PasswordLink> FindPasswordLink(const Context& context, const std::string& code);

// Gives the new password; none when the link is no longer good. An address without a holder goes to `player`, if he has asked for it.
std::optional<std::string> UsePasswordLink(const Context& context, const std::string& code, int player);
