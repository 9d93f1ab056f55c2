/*
 * Builds the invitation request and, unless an implementation overrides SendRequest, sends it
 * through the web API. Invite awaits the answer and then calls exactly one of the two handlers.
 */
#include "game/social/vk/VkontakteBase.h"

#include "game/foundation/tools/HelpTools.h"
#include "game/link/texts/Localizer.h"
#include "game/social/networks/NetworkTools.h"
#include "game/social/vk/VkApi.h"

namespace Vkontakte {
static Task<> Invite(VkRequest invitation, Handler<> success, Handler<int> error) {
    constexpr int noAnswer = 0,
                  validationRequired = 17;  // the user confirms the invitation on a page of VK, so it counts as sent

    const auto text = co_await invitation.Start();
    const JsonPrefs answer = NetworkTools::Read(text.value_or(""));
    // A call that got no answer gives an empty text, which isn't a JSON object, so it ends here
    // with code 0.
    if (!answer.GetDataAsDictionary()) co_return error(noAnswer);
    if (answer.Contains("error")) {
        // Code 15 goes to `error`. Code 17 opens the page from "redirect_uri" and then goes on to
        // `success`.
        if (const int code = answer.ValueInt("error/error_code"); code != validationRequired) co_return error(code);
        HelpTools::OpenURL(answer.ValueString("error/redirect_uri"));
    }
    success();
}

VkRequest VkontakteBase::Invitation(const std::string& receiverId) {
    return VkApi::apps().sendRequest({{"user_id", receiverId}, {"text", Localizer::GetText("textVkInvitation")}, {"type", "invite"}});
}

void VkontakteBase::SendRequest(const std::string& receiverId, Handler<> success, Handler<int> error) {
    Invite(Invitation(receiverId), std::move(success), std::move(error));
}
}
