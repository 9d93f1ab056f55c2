#include "game/gui/windows/TellPlayer.h"

#include "game/gui/windows/MessageBox.h"
#include "game/link/texts/Localizer.h"

void TellPlayer(const std::string& textKey) {
    if (MessageBox::Instance) MessageBox::Show(MessageBox::Type::Info, Localizer::GetText(textKey));
}
