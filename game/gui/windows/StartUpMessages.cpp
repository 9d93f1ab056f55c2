#include "game/gui/windows/StartUpMessages.h"

#include "engine/device/Log.h"
#include "engine/host/Host.h"
#include "engine/web/BundleCache.h"
#include "game/gui/windows/BravikSplashScreen.h"
#include "game/gui/windows/MessageBox.h"
#include "game/gui/windows/ServerChooser.h"
#include "game/link/texts/Localizer.h"

Task<bool> AskToRetry(std::string question) {
    const Outcome<bool> decided;
    BravikSplashScreen::SetActiveWaitingIndicator(false);
    MessageBox::Show(MessageBox::Type::Question, question,
                     {&*MessageBox::Instance, [decided](MessageBox::Answer answer) { decided.Set(answer == MessageBox::Answer::Yes); }});
    const bool retry = co_await decided.task;
    if (!retry) Bravik::Loading::ServerChooser::ClearChoose();  // otherwise the next start would try the same silent region
    BravikSplashScreen::SetActive(true);
    BravikSplashScreen::SetActiveWaitingIndicator(true);
    co_return retry;
}

void GameData::CriticalError(const std::string& text) {
    Log::Error("The game can't go on: " + text);
    BravikSplashScreen::SetActiveWaitingIndicator(false);
    MessageBox::Show(MessageBox::Type::Critical, text);
    // The next start asks for the region again, because another one may be reachable.
    Bravik::Loading::ServerChooser::ClearChoose();
}

void TellThatContentIsDamaged() {
    BundleCache::Clear();  // if the damage is in the cache, the next start repairs it
    const std::string inEnglish = "The game's content can't be loaded. Please install the game again.";
    if (!MessageBox::Instance) return Host::Fail(inEnglish);
    GameData::CriticalError(Localizer::Loaded() ? Localizer::GetText("lblContentDamaged") : inEnglish);
}

Task<> EndInMessage(Task<> step) {
    std::string failure;
    try {
        co_await step;
        co_return;
    } catch (const std::exception& error) {
        failure = error.what();
    }
    Log::Error(failure);
    TellThatContentIsDamaged();
}
