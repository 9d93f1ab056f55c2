#include "servers/gameserver/Accounts.h"

#include <algorithm>
#include <cstring>

#include "servers/gameserver/Mail.h"
#include "servers/gameserver/Signing.h"
#include "servers/gameserver/requests/Request.h"
#include "servers/gameserver/wording/Phrase.h"

static std::string InLowerCase(std::string email) {
    for (char& c : email) c = char(c >= 'A' && c <= 'Z' ? c + 'a' - 'A' : c);
    return email;
}

static bool IsAddress(const std::string& email) {
    size_t at = email.find('@');
    return at > 0 && at + 1 < email.size() && std::ranges::count(email, '@') == 1 &&
           std::ranges::none_of(email, [](unsigned char c) { return c <= ' ' || c == 0x7f || std::strchr("<>()[],;:\\\"", c); });
}

// They are long enough that nobody finds one by trying; so a plain digest keeps them safe.
static std::string PasswordDigest(const std::string& email, const std::string& password) {
    return Digest({email, " ", password});
}

static std::string SetNewPassword(Database& database, const std::string& email) {
    std::string password = RandomSecret(8);
    database.Run("UPDATE accounts SET password = ? WHERE email = ?", PasswordDigest(email, password), email);
    database.Run("DELETE FROM resets WHERE email = ?", email);
    return password;
}

std::string OpenAccount(const Context& context, int player, const std::string& typed, Language language) {
    Database& database = context.database;
    std::string email = InLowerCase(typed);
    if (!IsAddress(email)) throw Refusal(ErrorCode::BadRequest, "no e-mail address");
    if (database.Run("SELECT 1 FROM accounts WHERE email = ? AND player != ?", email, player))
        throw Refusal(ErrorCode::BadRequest, "the address belongs to another player");

    database.Run("DELETE FROM accounts WHERE player = ?", player);
    database.Run("INSERT INTO accounts (email, player, password) VALUES (?, ?, '')", email, player);
    SendMail(context.settings, email, Phrase("Your password").In(language),
             Phrase("Log in with this address and the password").In(language) + (" " + SetNewPassword(database, email)) + "\n");
    return email;
}

int PlayerOfAccount(const Context& context, const std::string& typed, const std::string& password) {
    std::string email = InLowerCase(typed);
    auto account = context.database.Run("SELECT player, password FROM accounts WHERE email = ?", email);
    if (!account || !SameSecret(account.Text(1), PasswordDigest(email, password)))
        throw Refusal(ErrorCode::BadRequest, "wrong address or password");
    return int(account.Number(0));
}

void MailPasswordLink(const Context& context, const std::string& typed, Language language) {
    constexpr int secondsBetweenMails = 300;  // anybody may ask, and nobody shall be flooded
    Database& database = context.database;
    std::string email = InLowerCase(typed), code = RandomSecret(16);
    long long now = (long long)context.now;
    if (!database.Run("SELECT 1 FROM accounts WHERE email = ?", email)) return;
    if (database.Run("SELECT 1 FROM resets WHERE email = ? AND time > ?", email, now - secondsBetweenMails)) return;

    database.Run("INSERT OR REPLACE INTO resets (email, code, time) VALUES (?, ?, ?)", email, Digest({code}), now);
    const std::string link = context.settings.publicAddress + "/public/resetPassword/?code=" + code;
    SendMail(context.settings, email, Phrase("New password").In(language),
             Phrase("If you asked for a new password, open this link within an hour:").In(language) + ("\n" + link + "\n"));
}

std::optional<std::string> UsePasswordLink(const Context& context, const std::string& code) {
    std::string email;
    if (auto row = context.database.Run("SELECT email FROM resets JOIN accounts USING (email) WHERE code = ? AND time > ?", Digest({code}),
                                        (long long)context.now - 3600))
        email = row.Text(0);
    return email.empty() ? std::nullopt : std::optional(SetNewPassword(context.database, email));
}
