#include "game/social/networks/SocialNetworkGroup.h"

#include "game/foundation/tools/Format.h"
#include "game/link/texts/Localizer.h"
#include "game/social/networks/NetworkTools.h"

std::string SocialNetworkGroupInfo::ToString() const {
    return "SocialNetworkGroupInfo: {" + Format("platform:{0}; id:{1}; name:{2}; url:{3}", Platform, Id, Name, Url) + "}";
}

void SocialNetworkGroup::Join() {
    StopListening();  // an earlier attempt may have had no result
    SocialService->GroupJoined += {this, &SocialNetworkGroup::OnGroupJoined};
    SocialService->GroupJoinErrorOccured += {this, &SocialNetworkGroup::OnJoinError};
    ShowJoinPopup({this, &SocialNetworkGroup::OnAnswer});
}

void SocialNetworkGroup::ShowJoinPopup(const Handler<MessageBox::Answer>& answered) const {
    MessageBox::Show(MessageBox::Type::Question, Localizer::GetText("lblJoinGroupConfirm", {Info.Name}), answered);
}

void SocialNetworkGroup::OnAnswer(MessageBox::Answer answer) {
    if (answer == MessageBox::Answer::Yes) SocialService->JoinGroup(Info.Id);
}

void SocialNetworkGroup::OnGroupJoined(const std::string& groupId) {
    if (groupId != Info.Id) return;
    IsMember = true;
    StopListening();
    Joined(Info.Id);

    // The game has groups in three networks. Odnoklassniki's service reports new members itself.
    const bool isToReport = groupId == NetworkTools::GameGroup("fb") || groupId == NetworkTools::GameGroup("vk");
    if (isToReport && !groupId.empty()) NetworkTools::ReportJoined();
}

void SocialNetworkGroup::OnJoinError() {
    StopListening();
    JoinFailed();
}

void SocialNetworkGroup::StopListening() {
    SocialService->GroupJoined -= {this, &SocialNetworkGroup::OnGroupJoined};
    SocialService->GroupJoinErrorOccured -= {this, &SocialNetworkGroup::OnJoinError};
}
