/*
 * Opens the support page on a click and shows the number of unread replies. The number comes from
 * the profile, after the hangar starts and after each profile load. While there are unread
 * replies, a repeating call plays the counter's animation.
 */
#include "game/social/clans/SupportButton.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/tweens/TweenBase.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/link/requests/HttpManager.h"
#include "game/social/clans/ClansManager.h"

SCENE_CLASS(SupportButton, Component, lblUnreadCounter, unreadCounterTweenBase, unreadCounterSceneObject)

void SupportButton::WhenWoken() {
    cachedFeedbackButton = object.Get<ClickableItem>();
    cachedFeedbackButton->OnClick += {this, &SupportButton::OpenFeedbackPage};
    // Matches the initial unreadMessages of 0; ShowUnreadMessages returns early on an unchanged
    // number and wouldn't set this up.
    unreadCounterSceneObject->Active(false);
    lblUnreadCounter->text = "0";
    Dispatcher::Subscribe(EventId::AfterHangarInit, this, &SupportButton::ShowUnreadMessages);
    Dispatcher::Subscribe(EventId::ProfileInfoLoadedFromServer, this, &SupportButton::ShowUnreadMessages);
}

// ClansManager saves the profile when the player comes back, and the answer contains the new number of unread replies.
void SupportButton::OpenFeedbackPage() {
    ClansManager::Instance->Open(Http::Manager::ROUTE_SUPPORT);
}

void SupportButton::ShowUnreadMessages() {
    constexpr double pause = 3;  // seconds between two animations
    // Stores the new number and compares the old one with it. An unchanged number leaves the
    // running animation's rhythm alone.
    if (std::exchange(unreadMessages, ProfileInfo::unreadMessages) == ProfileInfo::unreadMessages) return;
    lblUnreadCounter->text = std::to_string(unreadMessages);
    unreadCounterSceneObject->Active(unreadMessages > 0);

    if (!unreadCounterTweenBase) return;
    // Cancelled first, since a change from 2 to 5 would otherwise leave two repeating calls
    // running.
    CancelCalls(&SupportButton::AskForAttention);
    unreadMessages > 0 ? CallEvery(pause, &SupportButton::AskForAttention) : unreadCounterTweenBase->Stop();
}

void SupportButton::AskForAttention() {
    unreadCounterTweenBase->Play();
}
