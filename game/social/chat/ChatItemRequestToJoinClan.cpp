#include "game/social/chat/ChatItemRequestToJoinClan.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/windows/MessageBox.h"
#include "game/gui/windows/TellPlayer.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"
#include "game/link/texts/Localizer.h"
#include "game/social/chat/ChatPage.h"

SCENE_CLASS(ChatItemRequestToJoinClan, ChatItem, applicantUiItem, btnOkUiItem, btnCancelUiItem)

void ChatItemRequestToJoinClan::WhenWoken() {
    applicantUiItem->OnClick += {this, &ChatItemRequestToJoinClan::ShowPlayerMenu};
    btnOkUiItem->OnClick += {this, &ChatItemRequestToJoinClan::Approve};
    btnCancelUiItem->OnClick += {this, &ChatItemRequestToJoinClan::Reject};
}

void ChatItemRequestToJoinClan::Init(const Tanks::Models::Request& shown) {
    request = shown;
    ShowPlayer(request.applicant);
}

Task<> ChatItemRequestToJoinClan::Decide(std::string decision, std::string doneKey) {
    if (std::exchange(isDeciding, true)) co_return;
    const auto question = Http::Manager::CreateRequest("/player/" + decision + "ClanRequest");
    question->Form.Add("requestId", std::to_string(request.id));
    const auto response = co_await Http::Manager::Send(question);
    if (!Alive()) co_return;

    isDeciding = false;
    if (response->HaveErrors) {
        DT::LogError("Can't {0} request to join clan. Error: {1}", decision, response->error);
        co_return TellFailure(*response);
    }
    MessageBox::Show(MessageBox::Type::Info, Localizer::GetText(doneKey, {TextMesh::Plain(player.nickName)}));
    parentChatPage->Remove(this);
}
