#pragma once

#include <string>

#include "game/social/networks/ISocialService.h"
#include "game/startup/MessageBox.h"

struct SocialNetworkGroupInfo {
    SocialPlatform Platform = SocialPlatform::Undefined;
    std::string Id;
    std::string Name;  // shown to the player
    std::string Url;   // its page on the web

    std::string ToString() const;
};

// A group of the game in a social network, and the player's way into it.
class SocialNetworkGroup : public Tracked {
public:
    SocialNetworkGroup(SocialNetworkGroupInfo info, bool isMember, Ref<ISocialService> service)
        : Info(std::move(info)), SocialService(std::move(service)), IsMember(isMember) {}

    const SocialNetworkGroupInfo Info;
    const Ref<ISocialService> SocialService;
    bool IsMember;

    Event<std::string> Joined;  // with its id
    Event<> JoinFailed;

    void Join();  // asks the player first
    void ShowJoinPopup(const Handler<MessageBox::Answer>& answered) const;

private:
    void OnAnswer(MessageBox::Answer answer);
    void OnGroupJoined(const std::string& groupId);
    void OnJoinError();
    void StopListening();
};
