#include "game/hangar/messages/FeedbackForm.h"

#include "engine/base/Utf8.h"
#include "engine/data/SceneClass.h"
#include "engine/widgets/TextInput.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/windows/TellPlayer.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"

SCENE_CLASS(FeedbackForm, Component, emailTextInput, messageTextInput, Show, Close, Report)

// As many whole characters as fit into this many UTF-16 code units.
static std::string CutTo(const std::string& text, int units) {
    std::string_view rest = text;
    while (!rest.empty()) {
        std::string_view after = rest;
        units -= TakeCharacter(after) > 0xFFFF ? 2 : 1;
        if (units < 0) break;
        rest = after;
    }
    return text.substr(0, text.size() - rest.size());
}

void FeedbackForm::BeforeFirstFrame() {
    for (const auto& input : {emailTextInput, messageTextInput}) input->text.changed += {this, &FeedbackForm::LimitLengths};
}

void FeedbackForm::LimitLengths() {
    messageTextInput->text = CutTo(messageTextInput->text, MAX_MESSAGE_LENGTH);
    emailTextInput->text = CutTo(emailTextInput->text, MAX_EMAIL_LENGTH);
}

void FeedbackForm::Show() {
    GUIPager::SetActivePage("FeedbackForm");
}

void FeedbackForm::Close() {
    GUIPager::Back();
}

void FeedbackForm::Report() {
    if (messageTextInput->text->empty()) return TellPlayer("FeedbackMessageValidationError");
    if (emailTextInput->text->find('@') == std::string::npos) return TellPlayer("EmailValidationError");

    const auto request = Http::Manager::CreateRequest("/player/feedback");
    request->Form.Add("message", messageTextInput->text);
    request->Form.Add("email", emailTextInput->text);
    Http::Manager::StartAsyncRequest(request, {this, &FeedbackForm::OnSent}, {this, &FeedbackForm::OnNotSent});
}

void FeedbackForm::OnSent() {
    DT::Log("Feedback successfully submitted to the server.");
    TellPlayer("lblFeedbackSent");
}

void FeedbackForm::OnNotSent(const Http::Response& answer) {
    DT::LogWarning("Feedback's submission request failed with error: {0}", answer.error);
    TellPlayer("lblFeedbackNotSent");
}
