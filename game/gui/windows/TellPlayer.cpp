#include "game/gui/windows/TellPlayer.h"

#include "game/gui/windows/MessageBox.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"
#include "game/link/texts/Localizer.h"

void TellPlayer(const std::string& textKey) {
    if (MessageBox::Instance) MessageBox::Show(MessageBox::Type::Info, Localizer::GetText(textKey));
}

void TellFailure(const Http::Response& response, const Handler<>& closed) {
    const std::string text = Http::Manager::LocalizeServerErrCode(response.ServerError);
    MessageBox::Show({.type = MessageBox::Type::Info, .text = text, .answerCallback = {}, .callback = closed});
}
