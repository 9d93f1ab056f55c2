#pragma once

#include <deque>

#include "engine/base/Enum.h"
#include "engine/objects/Component.h"

class ClickableItem;
class TextMesh;

// The game's only message window. Messages wait in a queue, and each is shown until it is answered:
//     MessageBox::Show(MessageBox::Type::Question, Localizer::GetText("lblBuy"), {this, &VehicleShop::Answered});
class MessageBox : public Component {
public:
    INNER_ENUM(Type, Question, Info, Hard, Critical)  // Hard: has no buttons. Critical: its button ends the game
    INNER_ENUM(Answer, Uncertain, No, Yes)            // Uncertain: nobody answered. An Info message's button answers No

    struct Data {
        Type type = Type::Info;
        std::string text;
        Handler<Answer> answerCallback;  // only if it is answered
        Handler<> callback;              // when it closes, answered or not
        int serverMessageId = -1;        // for the game server's own messages; there are none yet
    };

    static inline Ref<MessageBox> Instance;

    static void Show(Type type, const std::string& text, const Handler<Answer>& answerCallback = {}, int serverMessageId = -1);
    static void Show(const Data& message);
    static bool IsShown();
    static void HideHardMessage();

    Ref<TextMesh> textMesh;
    Ref<SceneObject> okButton, question;  // question: the yes and no buttons
    Ref<SceneObject> wrapper;             // what is shown and hidden; if not set, its own object

    void OnButtonPushed(Ref<ClickableItem> button);

    void WhenWoken() override;
    void EachFrameLate() override;

private:
    void Setup();
    void SetActive(bool on);
    void PressButton(Answer answer);
    void Close(Answer answer);

    std::deque<Data> queue;  // the first one is on the screen
    int openedInFrame = 0;
};
