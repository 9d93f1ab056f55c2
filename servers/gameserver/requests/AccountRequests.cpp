#include "servers/gameserver/Accounts.h"
#include "servers/gameserver/requests/Handlers.h"

Json RegisterAccount(Request& request) {
    RegisterAddress(request, request.profile, request.form.Text("email", 200));
    return {};
}

Json LogIn(Request& request) {
    BecomePlayer(request, PlayerOfAccount(request, request.form.Text("email", 200), request.form.Text("password", 200)));
    return {{"profile", ProfileEnvelope(request)}};
}
