#include "game/hud/controls/IRCMButtonMKN.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/events/Dispatcher.h"

SCENE_CLASS(IRCMButtonMKN, FireButtonBase, lblTimer, sprIRCMIcon, sprBg, additionalElementsWrapper, normalColor, inactiveColor, alertColor,
            pushedColor)

static constexpr auto flare = GunShellInfo::ShellType::IRCM;

void IRCMButtonMKN::WhenWoken() {
    FireButtonBase::WhenWoken();
    Dispatcher::Subscribe(EventId::IRCMLaunchRequired, this, &IRCMButtonMKN::OnLaunchRequired);
    Dispatcher::Subscribe(EventId::IRCMLaunched, this, &IRCMButtonMKN::Rest);
    ShowPhase(false);
}

void IRCMButtonMKN::WhenEnabled() {
    FireButtonBase::WhenEnabled();
    additionalElementsWrapper->Active(false);
}

void IRCMButtonMKN::WhenDisabled() {
    FireButtonBase::WhenDisabled();
    if (additionalElementsWrapper) additionalElementsWrapper->Active(false);
}

void IRCMButtonMKN::EachFrame() {
    ShowCountdown(lblTimer, flare);
}

void IRCMButtonMKN::FireButton_Down() {
    sprBg->colour = pushedColor;
}

void IRCMButtonMKN::FireButton_Up() {
    sprBg->colour = ircmLaunchRequired ? normalColor : inactiveColor;
}

// ---- The alarm

void IRCMButtonMKN::OnLaunchRequired(bool isRequired) {
    ircmLaunchRequired = isRequired;
    Rest();
    if (ircmLaunchRequired) StartBlinking(Blinking());  // goes on while the button is hidden
}

void IRCMButtonMKN::Rest() {
    StopBlinking();
    ShowPhase(false);
}

void IRCMButtonMKN::ShowPhase(bool bright) {
    sprIRCMIcon->colour = sprBg->colour = bright ? alertColor : inactiveColor;
    additionalElementsWrapper->Active(bright && ircmLaunchRequired);
}

Routine IRCMButtonMKN::Blinking() {
    for (bool bright = false;; bright = !bright) {
        ShowPhase(bright);
        co_await Seconds(BLINKING_FREQUENCY);
    }
}
