#pragma once

#include <string>

#include "game/gui/windows/MessageBox.h"
#include "game/link/networks/ISocialService.h"

struct SocialNetworkGroupInfo {
    SocialPlatform Platform = SocialPlatform::Undefined;
    std::string Id;
    std::string Name;  // shown to the player
    std::string Url;   // its page on the web

    std::string ToString() const;
};

// One of the game's groups in a social network, which the player can join.
class SocialNetworkGroup : public Tracked {
public:
    SocialNetworkGroup(SocialNetworkGroupInfo info, bool isMember, Ref<ISocialService> service)
        : Info(std::move(info)), SocialService(std::move(service)), IsMember(isMember) {}

    const SocialNetworkGroupInfo Info;
    const Ref<ISocialService> SocialService;
    bool IsMember;

    Event<std::string> Joined;  // passes the group's id
    Event<> JoinFailed;

    void Join();  // asks the player first
    void ShowJoinPopup(const Handler<MessageBox::Answer>& answered) const;

private:
    void OnAnswer(MessageBox::Answer answer);
    void OnGroupJoined(const std::string& groupId);
    void OnJoinError();
    void StopListening();
};
