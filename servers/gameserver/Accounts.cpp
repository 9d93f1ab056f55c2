#include "servers/gameserver/Accounts.h"

#include <algorithm>
#include <cstring>

#include "servers/gameserver/Mail.h"
#include "servers/gameserver/Players.h"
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

constexpr int linkLife = 3600;  // seconds

// Anybody may name any address, and its owner shall not be flooded. Nor may one player write to many; 0 is for nobody in particular.
// Strangers who ask for links must not use up the owner's mails either: once the last link is too old, another may go.
static bool TakesMail(const Context& context, const std::string& email, int player) {
    constexpr long long secondsBetween = 300, mostADay = 5, day = 86400;
    Database& database = context.database;
    const long long now = (long long)context.now;
    auto sent = database.Run("SELECT count(*), max(time) FROM mails WHERE email = ? AND time > ? AND time <= ?", email, now - day, now);
    const bool isLinkOver = !player && now - sent.Number(1) >= linkLife;
    if ((sent.Number(0) >= mostADay && !isLinkOver) || now - sent.Number(1) < secondsBetween) return false;
    database.Run("DELETE FROM mails WHERE time <= ?", now - day);
    if (player && database.Run("SELECT count(*) FROM mails WHERE player = ?", player).Number(0) >= mostADay) return false;
    database.Run("INSERT OR IGNORE INTO mails (email, time, player) VALUES (?, ?, ?)", email, now, player);
    return true;
}

static void TakeAddressFrom(Database& database, int player) {
    Profile profile = LoadProfile(database, player);
    profile.email.clear();
    profile.fullCopyDue = true;
    StoreProfile(database, profile);
}

std::string OpenAccount(const Context& context, int player, const std::string& typed, Language language) {
    // 1. Whose the address is.
    Database& database = context.database;
    std::string email = InLowerCase(typed), code = RandomSecret(16), confirmation = Digest({code});
    if (!IsAddress(email)) throw Refusal(ErrorCode::BadRequest, "no e-mail address");
    int holder = 0;
    if (auto account = database.Run("SELECT player, confirmation FROM accounts WHERE email = ?", email)) {
        holder = int(account.Number(0));
        if (account.Text(1).empty() && holder != player) throw Refusal(ErrorCode::BadRequest, "the address belongs to another player");
        if (account.Text(1).empty()) confirmation.clear();
    }
    if (!TakesMail(context, email, player)) {
        if (holder == player) return email;  // his mail is there already
        throw Refusal(ErrorCode::BadRequest, "enough mails for today");
    }

    // 2. The account, and how to get into it.
    if (holder && holder != player) TakeAddressFrom(database, holder);
    database.Run("DELETE FROM accounts WHERE player = ? OR email = ?", player, email);
    database.Run("INSERT INTO accounts (email, player, password, confirmation) VALUES (?, ?, '', ?)", email, player, confirmation);
    std::string text = Phrase("Log in with this address and the password").In(language) + (" " + SetNewPassword(database, email)) + "\n";
    if (!confirmation.empty())
        text += Phrase("Then open this link, so that nobody else can register the address:").In(language) +
                ("\n" + context.settings.publicAddress + "/public/confirmAddress/?code=" + code + "\n");
    SendMail(context.settings, email, Phrase("Your password").In(language), text);
    return email;
}

int PlayerOfAccount(const Context& context, const std::string& typed, const std::string& password) {
    std::string email = InLowerCase(typed);
    auto account = context.database.Run("SELECT player, password FROM accounts WHERE email = ?", email);
    if (!account || !SameSecret(account.Text(1), PasswordDigest(email, password)))
        throw Refusal(ErrorCode::BadRequest, "wrong address or password");
    context.database.Run("UPDATE accounts SET confirmation = '' WHERE email = ?", email);
    return int(account.Number(0));
}

bool ConfirmAddress(const Context& context, const std::string& code) {
    auto account = context.database.Run("UPDATE accounts SET confirmation = '' WHERE confirmation = ? RETURNING email", Digest({code}));
    return bool(account);
}

void MailPasswordLink(const Context& context, const std::string& typed, Language language) {
    Database& database = context.database;
    std::string email = InLowerCase(typed), code = RandomSecret(16);
    if (!database.Run("SELECT 1 FROM accounts WHERE email = ?", email) || !TakesMail(context, email, 0)) return;

    database.Run("INSERT OR REPLACE INTO resets (email, code, time) VALUES (?, ?, ?)", email, Digest({code}), (long long)context.now);
    const std::string link = context.settings.publicAddress + "/public/resetPassword/?code=" + code;
    SendMail(context.settings, email, Phrase("New password").In(language),
             Phrase("If you asked for a new password, open this link within an hour:").In(language) + ("\n" + link + "\n"));
}

std::optional<std::string> UsePasswordLink(const Context& context, const std::string& code) {
    std::string email;
    if (auto row = context.database.Run("SELECT email FROM resets JOIN accounts USING (email) WHERE code = ? AND time > ?", Digest({code}),
                                        (long long)context.now - linkLife))
        email = row.Text(0);
    if (email.empty()) return {};
    context.database.Run("UPDATE accounts SET confirmation = '' WHERE email = ?", email);
    return SetNewPassword(context.database, email);
}
