#pragma once
#include <optional>
#include <string>

struct Context;
struct Language;

// E-mail accounts. Passwords are made here, and reach nobody but the owner of the address. It may be written in any letter case. Until
// he has used what was mailed to him, another player may register it: so nobody takes what isn't his.

std::string OpenAccount(const Context& context, int player, const std::string& email,
                        Language language);                                                          // gives the address as it is kept
int PlayerOfAccount(const Context& context, const std::string& email, const std::string& password);  // or a refusal

bool ConfirmAddress(const Context& context, const std::string& code);  // that of the mailed link; false when it is used up

// For a lost password. Nothing tells the asker whether the address is known.
void MailPasswordLink(const Context& context, const std::string& email, Language language);
std::optional<std::string> UsePasswordLink(const Context& context, const std::string& code);  // the new password
