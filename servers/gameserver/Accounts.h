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

// Each is good once, or for a second tap. The address becomes a player's by his first one: whoever can read his mail says which of those he
// is who have asked.
struct PasswordLink {
    std::string email;
    int holder = 0;            // whose address it is; 0: nobody's yet
    std::vector<int> askedBy;  // then these have
};
std::optional<PasswordLink> FindPasswordLink(const Context& context, const std::string& code);
std::optional<std::string> UsePasswordLink(const Context& context, const std::string& code, int player);  // the new password
