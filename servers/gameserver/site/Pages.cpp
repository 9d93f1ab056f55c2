#include "servers/gameserver/site/Pages.h"

#include "servers/gameserver/GameServer.h"
#include "servers/gameserver/Text.h"
#include "servers/gameserver/requests/Request.h"

void ServePage(GameServer& game, HttpRequest request, HttpReply reply) {
    auto response = std::make_shared<HttpResponse>(404);
    auto work = [=](const Context& context) {
        std::string name = request.path.substr(request.path.rfind('/') + 1);
        if (auto row = context.database.Run("SELECT base64 FROM screenshots WHERE name = ?", name))
            *response = {200, "image/jpeg", FromBase64(row.Text(0)).value()};
    };
    game.Carry(work, [=](std::exception_ptr error) { reply(error ? HttpResponse{500} : *response); });
}
