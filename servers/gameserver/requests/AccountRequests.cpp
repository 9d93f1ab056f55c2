#include <algorithm>
#include <cstring>

#include "servers/gameserver/Mail.h"
#include "servers/gameserver/Players.h"
#include "servers/gameserver/Signing.h"
#include "servers/gameserver/requests/Handlers.h"

// An e-mail address, written alike however it was typed.
static std::string Email(const Form& form) {
    std::string email = form.Text("email", 200);
    for (char& c : email) c = char(c >= 'A' && c <= 'Z' ? c + 'a' - 'A' : c);
    size_t at = email.find('@');
    bool isAddress = at > 0 && at + 1 < email.size() && std::ranges::count(email, '@') == 1 &&
                     std::ranges::none_of(email, [](unsigned char c) { return c <= ' ' || c == 0x7f || std::strchr("<>()[],;:\\\"", c); });
    if (!isAddress) throw Refusal(ErrorCode::BadRequest, "no e-mail address");
    return email;
}

// Passwords are made here, long enough that nobody finds one by trying; so a plain digest keeps them safe.
static std::string PasswordDigest(const std::string& email, const std::string& password) {
    return Digest({email, " ", password});
}

// Ties the profile to an e-mail address. The password goes there, so only its owner can log in. Who has lost it registers again.
Json RegisterAccount(Request& request) {
    std::string email = Email(request.form);
    {
        auto owner = request.database.Run("SELECT player FROM accounts WHERE email = ?", email);
        if (owner && owner.Number(0) != request.profile.id) throw Refusal(ErrorCode::BadRequest, "the address belongs to another player");
    }

    std::string password = RandomSecret(8);
    request.database.Run("DELETE FROM accounts WHERE player = ?", request.profile.id);
    request.database.Run("INSERT INTO accounts (email, player, password) VALUES (?, ?, ?)", email, request.profile.id,
                         PasswordDigest(email, password));
    request.profile.email = email;
    SendMail(request.settings, email, "Your password", "Log in with this address and the password " + password + "\n");
    return {};
}

Json LogIn(Request& request) {
    std::string email = Email(request.form);
    int player = 0;
    {
        auto account = request.database.Run("SELECT player, password FROM accounts WHERE email = ?", email);
        if (!account || !SameSecret(account.Text(1), PasswordDigest(email, request.form.Text("password", 200))))
            throw Refusal(ErrorCode::BadRequest, "wrong address or password");
        player = int(account.Number(0));
    }
    BecomePlayer(request, player);
    return {{"profile", ProfileEnvelope(request)}};
}
