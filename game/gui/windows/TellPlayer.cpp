#include "game/gui/windows/TellPlayer.h"

#include "game/link/texts/Localizer.h"
#include "game/startup/MessageBox.h"

void TellPlayer(const std::string& textKey) {
    if (MessageBox::Instance) MessageBox::Show(MessageBox::Type::Info, Localizer::GetText(textKey));
}
