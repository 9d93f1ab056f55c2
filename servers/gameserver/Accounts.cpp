#include "servers/gameserver/Accounts.h"

#include <algorithm>
#include <cctype>
#include <cstring>

#include "engine/net/Digest.h"
#include "servers/gameserver/Mail.h"
#include "servers/gameserver/Players.h"
#include "servers/gameserver/Secrets.h"
#include "servers/gameserver/requests/Request.h"
#include "servers/gameserver/wording/Phrase.h"

static std::string InLowerCase(std::string email) {
    for (char& c : email) c = char(c >= 'A' && c <= 'Z' ? c + 'a' - 'A' : c);
    return email;
}

// Many mail servers also deliver "anna%home.org@localhost" and "anna@home.org." to Anna. If these were accepted, her mailbox would have
// countless names, each with its own limit of mails.
static bool IsAddress(const std::string& email) {
    const size_t at = std::min(email.find('@'), email.size());
    const std::string_view name = std::string_view(email).substr(0, at),
                           host = std::string_view(email).substr(std::min(at + 1, email.size()));
    return !name.empty() && !host.empty() && !host.starts_with('.') && !host.ends_with('.') &&
           std::ranges::none_of(name, [](unsigned char c) { return c <= ' ' || c == 0x7f || std::strchr("<>()[],;:\\\"%!", c); }) &&
           std::ranges::all_of(host, [](unsigned char c) { return std::isalnum(c) || c == '-' || c == '.'; });
}

// Passwords are random, and too long for anybody to find one by trying. So a plain digest keeps them safe.
static std::string PasswordDigest(const std::string& email, const std::string& password) {
    return Digest({email, " ", password});
}

// Many hosts treat "an.na+game@" as "anna@", so one mailbox may have countless addresses.
static std::string MailboxOf(const std::string& email) {
    const size_t at = email.find('@');
    std::string name = email.substr(0, std::min(at, email.find('+')));
    std::erase(name, '.');
    return name + email.substr(at);
}

constexpr long long linkLife = 86400;  // seconds

static bool HasLink(Database& database, const std::string& email) {
    return bool(database.Run("SELECT 1 FROM mails WHERE email = ? AND code != ''", email));
}

// Whether one more mail may be sent to the address, for this player; 0: for nobody in particular. Anybody may name any address, so its
// owner mustn't be flooded, and no player may write to many. A link works for as long as its mail counts: when no more mail may be sent,
// the last link is still good, whoever asked for it. But mails to me+1@home.org use up the share of me@home.org, and give that address no
// link. In that case it gets one more mail for each network address that asks.
static bool MayMailTo(const Context& context, const std::string& email, int player) {
    constexpr long long secondsBetween = 300, mostADay = 5;
    Database& database = context.database;
    const long long now = (long long)context.now;
    const std::string mailbox = MailboxOf(email);
    database.Run("DELETE FROM mails WHERE time <= ?", now - linkLife);
    if (player && database.Run("SELECT count(*) FROM mails WHERE player = ?", player).Number(0) >= mostADay) return false;
    // A mail that a wrong clock has dated in the future doesn't count.
    auto sent = database.Run("SELECT count(*), max(time) FROM mails WHERE mailbox = ? AND time <= ?", mailbox, now);
    if (sent.Number(0) < mostADay && now - sent.Number(1) >= secondsBetween) return true;
    return !HasLink(database, email) && context.shares.mailsBesides.Take(mailbox + " " + std::string(context.sender));
}

static bool MailLink(const Context& context, const std::string& email, int player, Phrase subject, const std::string& text,
                     Language language) {
    if (!MayMailTo(context, email, player)) return false;
    const std::string code = RandomSecret(16);
    context.database.Run("INSERT INTO mails (email, mailbox, time, player, code) VALUES (?, ?, ?, ?, ?)", email, MailboxOf(email),
                         (long long)context.now, player, Digest({code}));
    LeaveMail(context.settings, email, subject.In(language),
              text + "\n" + context.settings.publicAddress + "/public/resetPassword/?code=" + code + "\n");
    return true;
}

static int HolderOf(Database& database, const std::string& email) {
    auto account = database.Run("SELECT player FROM accounts WHERE email = ?", email);
    return account ? int(account.Number(0)) : 0;
}

void RegisterAddress(const Context& context, const Profile& player, const std::string& typed) {
    // 1. Anybody can create thousands of players, but hardly at many network addresses. So players whose level is too low for the
    //    chat share a limit at each address. A few more mails are reserved for players who ask for the first time, whatever the
    //    others have used up.
    const std::string_view sender = player.Level() < context.catalogue.community.levelToChat ? context.sender : "";  // "" has no limit
    AddressShares& shares = context.shares;
    const bool isFirst = !context.database.Run("SELECT 1 FROM mails WHERE player = ?", player.id);
    if (!shares.mails.Offers(sender) && !(isFirst && shares.firstMails.Offers(sender)))
        throw Refusal(Http::Error::InternalInvalidChatMessage, "too many mails for one address");

    // 2. Record the player's claim to the address. The link's page lists everybody who has one, even if the mail was sent for
    //    somebody else.
    const std::string email = InLowerCase(typed);
    if (!IsAddress(email)) throw Refusal("no e-mail address");
    if (const int holder = HolderOf(context.database, email); holder && holder != player.id)
        throw Refusal("the address belongs to another player");
    const long long now = (long long)context.now;
    context.database.Run("DELETE FROM claims WHERE time <= ?", now - linkLife);
    context.database.Run("INSERT OR REPLACE INTO claims (email, player, time) VALUES (?, ?, ?)", email, player.id, now);

    // 3. The mail names the player only by number, because a nickname could say anything.
    const Language language = player.LanguageOr();
    const std::string text =
        std::string(Phrase("Player number").In(language)) + Phrase(": ").In(language) + std::to_string(player.id) + "\n" +
        Phrase("If you haven't registered, ignore this e-mail. To get your password, open this link within a day:").In(language);
    // If no new mail may be sent, an earlier link that still works is enough.
    if (!MailLink(context, email, player.id, "Your password", text, language) && !HasLink(context.database, email))
        throw Refusal(Http::Error::InternalInvalidChatMessage, "enough mails for today");
    if (!shares.mails.Take(sender)) shares.firstMails.Take(sender);
}

int PlayerOfAccount(const Context& context, const std::string& typed, const std::string& password) {
    std::string email = InLowerCase(typed);
    auto account = context.database.Run("SELECT player, password FROM accounts WHERE email = ?", email);
    if (!account || !SameSecret(account.Text(1), PasswordDigest(email, password))) throw Refusal("wrong address or password");
    return int(account.Number(0));
}

void MailPasswordLink(const Context& context, const std::string& typed, Language language) {
    const std::string email = InLowerCase(typed);
    if (HolderOf(context.database, email))
        MailLink(context, email, 0, "New password", Phrase("If you asked for a new password, open this link within a day:").In(language),
                 language);
}

std::optional<PasswordLink> FindPasswordLink(const Context& context, const std::string& code) {
    constexpr int mostShown = 20;  // the latest ones; players who aren't among them can ask again
    Database& database = context.database;
    const long long oldest = (long long)context.now - linkLife;
    auto mail = database.Run("SELECT email FROM mails WHERE code = ? AND time > ?", Digest({code}), oldest);
    if (!mail) return {};
    PasswordLink link{std::string(mail.Text(0))};
    link.holder = HolderOf(database, link.email);
    for (auto claim = database.Run("SELECT player FROM claims WHERE email = ? AND time > ? ORDER BY time DESC LIMIT ?", link.email, oldest,
                                   mostShown);
         claim && !link.holder; claim.Next())
        link.askedBy.push_back(int(claim.Number(0)));
    return link.holder || !link.askedBy.empty() ? std::optional(link) : std::nullopt;
}

std::optional<std::string> UsePasswordLink(const Context& context, const std::string& code, int player) {
    const auto link = FindPasswordLink(context, code);
    if (!link || (!link->holder && !std::ranges::count(link->askedBy, player))) return {};
    Database& database = context.database;
    if (link->holder) {
        player = link->holder;
    } else {
        Profile profile = LoadProfile(database, player);
        profile.email = link->email;
        profile.TellGameWithNextSave();
        StoreProfile(database, profile);
    }
    const std::string password = RandomSecret(8);  // bytes
    database.Run("DELETE FROM accounts WHERE player = ?", player);
    database.Run("INSERT INTO accounts (email, player, password) VALUES (?, ?, ?)", link->email, player,
                 PasswordDigest(link->email, password));
    database.Run("UPDATE mails SET code = '' WHERE email = ?", link->email);
    // After a double tap, the browser shows only the second answer. So the link stays good for some seconds, and then makes another
    // password. This row has no mailbox, so it doesn't count as a mail.
    constexpr long long secondTap = 10;  // seconds
    database.Run("INSERT OR REPLACE INTO mails (email, time, player, code) VALUES (?, ?, 0, ?)", link->email,
                 (long long)context.now - linkLife + secondTap, Digest({code}));
    database.Run("DELETE FROM claims WHERE email = ?", link->email);
    return password;
}
