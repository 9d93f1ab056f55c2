#include "servers/gameserver/Accounts.h"
#include "servers/gameserver/requests/Handlers.h"

Json RegisterAccount(Request& request) {
    request.profile.email = OpenAccount(request, request.profile.id, request.form.Text("email", 200), request.profile.LanguageOr());
    return {};
}

Json LogIn(Request& request) {
    BecomePlayer(request, PlayerOfAccount(request, request.form.Text("email", 200), request.form.Text("password", 200)));
    return {{"profile", ProfileEnvelope(request)}};
}
