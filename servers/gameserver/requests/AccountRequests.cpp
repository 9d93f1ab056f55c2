#include "servers/gameserver/Accounts.h"
#include "servers/gameserver/requests/Handlers.h"

// Mails a link, which leads to a new password.
Json RegisterAccount(Request& request) {
    RegisterAddress(request, request.profile, request.form.Typed("email", 200));
    return {};
}

Json LogIn(Request& request) {
    BecomePlayer(request, PlayerOfAccount(request, request.form.Typed("email", 200), request.form.Typed("password", 200)));
    return {{"profile", ProfileEnvelope(request)}};
}
