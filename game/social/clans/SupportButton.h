#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

class ClickableItem;
class TextMesh;
class TweenBase;

// Opens the support web page, and shows how many unread replies wait there.
class SupportButton : public Component {
public:
    Ref<TextMesh> lblUnreadCounter;
    Ref<TweenBase> unreadCounterTweenBase;  // may be missing
    Ref<SceneObject> unreadCounterSceneObject;

    void WhenWoken() override;

private:
    void OpenFeedbackPage();
    void ShowUnreadMessages();
    void AskForAttention();

    Ref<ClickableItem> cachedFeedbackButton;
    int unreadMessages = 0;
};
