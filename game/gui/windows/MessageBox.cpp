#include "game/gui/windows/MessageBox.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/input/InputMap.h"
#include "engine/input/RawInput.h"
#include "engine/objects/Now.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/CameraAnchor.h"
#include "engine/widgets/ClickableItem.h"
#include "engine/widgets/Widgets.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/windows/BravikSplashScreen.h"
#include "game/options/GameData.h"

SCENE_CLASS(MessageBox, Component, textMesh, okButton, question, wrapper, OnButtonPushed)

void MessageBox::WhenWoken() {
    Instance = this;
    if (!wrapper) wrapper = &object;
    SetActive(false);
    if (!BravikSplashScreen::Instance) return;
    // The box is part of the splash screen, whose camera shows it.
    for (const auto& anchor : object.GetBelow<CameraAnchor>(HiddenToo))
        if (!anchor->camera) anchor->camera = BravikSplashScreen::Instance->GuiCamera;
}

void MessageBox::Show(Type type, const std::string& text, const Handler<Answer>& answerCallback, int serverMessageId) {
    Show({.type = type, .text = text, .answerCallback = answerCallback, .serverMessageId = serverMessageId});
}

void MessageBox::Show(const Data& message) {
    if (!Instance) return DT::LogError("Cant't show MessageBox! instance = NULL, _data = Exists: {0}", message.text);
    Instance->queue.push_back(message);
    if (!IsShown()) Instance->Setup();
}

bool MessageBox::IsShown() {
    return Instance && Instance->wrapper->Active();
}

void MessageBox::Setup() {
    const Data& data = queue.front();
    openedInFrame = Now::frame;
    Widgets::IgnoreSecondClick();  // this message may follow one whose button was clicked twice
    SetActive(true);
    textMesh->text = data.text;
    okButton->Active(data.type == Type::Info || data.type == Type::Critical);
    question->Active(data.type == Type::Question);
    BravikSplashScreen::SetActive(false);  // code that continues loading after the answer shows the splash screen again
}

void MessageBox::SetActive(bool on) {
    wrapper->Active(on);
    Dispatcher::Send(EventId::MessageBoxChangeVisibility, EventInfo_B(on));
}

void MessageBox::OnButtonPushed(Ref<ClickableItem> button) {
    if (IsShown()) PressButton(button->object.name == "btnYes" ? Answer::Yes : Answer::No);
}

// Back means no, and Return presses OK. No key means yes, because that may cost something. The keys are checked late in the frame, after
// everything behind the box has ignored them. The key that opened the box doesn't answer it.
void MessageBox::EachFrameLate() {
    if (!IsShown() || Now::frame == openedInFrame || queue.front().type == Type::Hard) return;
    const auto player = InputMap::GetPlayer(0);
    const bool isReturn = RawInput::Pressed(Key::Return) || RawInput::Pressed(Key::KeypadEnter);
    if ((player && player->GetButtonDown("Back")) || (isReturn && okButton->Active())) PressButton(Answer::No);
}

void MessageBox::PressButton(Answer answer) {
    if (queue.front().type == Type::Critical) return GameData::QuitGame();
    Close(answer);
}

void MessageBox::HideHardMessage() {
    if (!IsShown()) return;

    // Hard messages that still wait behind another message are removed, too. Nobody would close them once they are shown.
    auto& queue = Instance->queue;
    const auto isHard = [](const Data& message) { return message.type == Type::Hard; };
    queue.erase(std::remove_if(queue.begin() + 1, queue.end(), isHard), queue.end());
    if (isHard(queue.front())) Instance->Close(Answer::Uncertain);
}

// The message is removed from the queue before its handlers run, because they may show the next one.
void MessageBox::Close(Answer answer) {
    Event<Answer> answered;  // events also log what their handlers throw
    Event<> closed;
    answered += queue.front().answerCallback;
    closed += queue.front().callback;
    queue.pop_front();
    SetActive(false);
    if (answer != Answer::Uncertain) answered(answer);
    closed();
    if (!queue.empty() && !IsShown()) Setup();
}
