#include "servers/gameserver/community/Clan.h"
#include "servers/gameserver/requests/Handlers.h"

Json AskToJoinClan(Request& request) {
    ApplyToClan(request, int(request.form.Number("clanId", 1, 2000000000)));
    return {};
}

Json ApproveApplicant(Request& request) {
    DecideApplication(request, int(request.form.Number("requestId", 1, 2000000000)), /*approved=*/true);
    return {};
}

Json RejectApplicant(Request& request) {
    DecideApplication(request, int(request.form.Number("requestId", 1, 2000000000)), /*approved=*/false);
    return {};
}
