#include "servers/gameserver/Accounts.h"

#include <algorithm>
#include <cctype>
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

// One that mail servers read as it stands. To many of them "anna%home.org@localhost" and "anna@home.org." are Anna's as well: so her
// mailbox would have countless names, each with mails of its own.
static bool IsAddress(const std::string& email) {
    const size_t at = std::min(email.find('@'), email.size());
    const std::string_view name = std::string_view(email).substr(0, at),
                           host = std::string_view(email).substr(std::min(at + 1, email.size()));
    return !name.empty() && !host.empty() && !host.starts_with('.') && !host.ends_with('.') &&
           std::ranges::none_of(name, [](unsigned char c) { return c <= ' ' || c == 0x7f || std::strchr("<>()[],;:\\\"%!", c); }) &&
           std::ranges::all_of(host, [](unsigned char c) { return std::isalnum(c) || c == '-' || c == '.'; });
}

// They are long enough that nobody finds one by trying; so a plain digest keeps them safe.
static std::string PasswordDigest(const std::string& email, const std::string& password) {
    return Digest({email, " ", password});
}

// Many hosts take "an.na+game@" for "anna@", so one owner may have countless addresses.
static std::string MailboxOf(const std::string& email) {
    const size_t at = email.find('@');
    std::string name = email.substr(0, std::min(at, email.find('+')));
    std::erase(name, '.');
    return name + email.substr(at);
}

constexpr long long linkLife = 86400;  // seconds

// Anybody may name any address: its owner shall not be flooded, nor one player write to many, nor all those together whom anybody can make
// by the thousand. 0 is for nobody in particular. A link lives as long as its mail counts. So strangers who ask for links don't use up the
// owner's: when no more mail goes, the last one is still good.
static bool TakesMail(const Context& context, const std::string& email, int player, bool isNew) {
    constexpr long long secondsBetween = 300, mostADay = 5, mostOfNewPlayersAnHour = 60;
    Database& database = context.database;
    const long long now = (long long)context.now;
    auto sent = database.Run("SELECT count(*), max(time) FROM mails WHERE mailbox = ? AND time > ? AND time <= ?", MailboxOf(email),
                             now - linkLife, now);
    if (sent.Number(0) >= mostADay || now - sent.Number(1) < secondsBetween) return false;
    database.Run("DELETE FROM mails WHERE time <= ?", now - linkLife);
    if (player && database.Run("SELECT count(*) FROM mails WHERE player = ?", player).Number(0) >= mostADay) return false;
    return !isNew || database.Run("SELECT count(*) FROM mails WHERE time > ? AND isNew", now - 3600).Number(0) < mostOfNewPlayersAnHour;
}

static bool MailLink(const Context& context, const std::string& email, const Profile* player, Phrase subject, const std::string& text,
                     Language language) {
    const bool isNew = player && player->Level() < context.catalogue.community.levelToChat;
    const int id = player ? player->id : 0;
    if (!TakesMail(context, email, id, isNew)) return false;
    const std::string code = RandomSecret(16);
    context.database.Run("INSERT INTO mails (email, mailbox, time, player, code, isNew) VALUES (?, ?, ?, ?, ?, ?)", email, MailboxOf(email),
                         (long long)context.now, id, Digest({code}), isNew);
    SendMail(context.settings, email, subject.In(language),
             text + "\n" + context.settings.publicAddress + "/public/resetPassword/?code=" + code + "\n");
    return true;
}

static int HolderOf(Database& database, const std::string& email) {
    auto account = database.Run("SELECT player FROM accounts WHERE email = ?", email);
    return account ? int(account.Number(0)) : 0;
}

void RegisterAddress(const Context& context, const Profile& player, const std::string& typed) {
    const std::string email = InLowerCase(typed);
    if (!IsAddress(email)) throw Refusal(ErrorCode::BadRequest, "no e-mail address");
    if (const int holder = HolderOf(context.database, email); holder && holder != player.id)
        throw Refusal(ErrorCode::BadRequest, "the address belongs to another player");

    // Who asked is named by his number alone: a nickname could say anything.
    const Language language = player.LanguageOr();
    const std::string text =
        std::string(Phrase("Player number").In(language)) + Phrase(": ").In(language) + std::to_string(player.id) + "\n" +
        Phrase("If you haven't registered, ignore this e-mail. To get your password, open this link within a day:").In(language);
    if (MailLink(context, email, &player, "Your password", text, language)) return;
    if (!context.database.Run("SELECT 1 FROM mails WHERE email = ? AND player = ? AND code != ''", email, player.id))
        throw Refusal(ErrorCode::BadRequest, "enough mails for today");
}

int PlayerOfAccount(const Context& context, const std::string& typed, const std::string& password) {
    std::string email = InLowerCase(typed);
    auto account = context.database.Run("SELECT player, password FROM accounts WHERE email = ?", email);
    if (!account || !SameSecret(account.Text(1), PasswordDigest(email, password)))
        throw Refusal(ErrorCode::BadRequest, "wrong address or password");
    return int(account.Number(0));
}

void MailPasswordLink(const Context& context, const std::string& typed, Language language) {
    const std::string email = InLowerCase(typed);
    if (HolderOf(context.database, email))
        MailLink(context, email, nullptr, "New password",
                 Phrase("If you asked for a new password, open this link within a day:").In(language), language);
}

std::optional<PasswordLink> FindPasswordLink(const Context& context, const std::string& code) {
    auto mail = context.database.Run("SELECT email, player FROM mails WHERE code = ? AND time > ?", Digest({code}),
                                     (long long)context.now - linkLife);
    if (!mail) return {};
    PasswordLink link{std::string(mail.Text(0)), int(mail.Number(1))};
    const int holder = HolderOf(context.database, link.email);
    if (link.player && holder && link.player != holder) return {};  // another has proved that the address is his
    link.isFirst = !holder;
    if (holder) link.player = holder;
    return link.player ? std::optional(link) : std::nullopt;
}

std::optional<std::string> UsePasswordLink(const Context& context, const std::string& code) {
    const auto link = FindPasswordLink(context, code);
    if (!link) return {};
    Database& database = context.database;
    if (link->isFirst) {
        Profile profile = LoadProfile(database, link->player);
        profile.email = link->email;
        profile.fullCopyDue = true;
        StoreProfile(database, profile);
    }
    const std::string password = RandomSecret(8);
    database.Run("DELETE FROM accounts WHERE player = ?", link->player);
    database.Run("INSERT INTO accounts (email, player, password) VALUES (?, ?, ?)", link->email, link->player,
                 PasswordDigest(link->email, password));
    database.Run("UPDATE mails SET code = '' WHERE email = ?", link->email);
    return password;
}
