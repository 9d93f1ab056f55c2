#include "game/tutorial/hangar/Tutorial.h"

#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/gui/pages/GUIPager.h"
#include "game/hangar/pages/HangarController.h"
#include "game/hud/voice/VoiceDispatcher.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/tutorial/hangar/TutorialsController.h"

void Tutorial::WhenWoken() {
    holder = object.Get<TutorialHolder>();
    Instance = this;
    RefreshOn({EventId::AfterHangarInit, EventId::TutorialCompleted, EventId::PageChanged, EventId::ProfileInfoLoadedFromServer,
               EventId::TutorialsInitialized},
              Dispatcher::LATE_PRIORITY);
    Dispatcher::Subscribe(EventId::OnLanguageChange, this, &Tutorial::OnLanguageChange);
}

void Tutorial::BeforeFirstFrame() {
    if (HangarController::IsReady()) return Init();
    Dispatcher::Subscribe(EventId::AfterHangarInit, this, &Tutorial::Init);
}

void Tutorial::Init() {
    if (std::exchange(isInitialized, true)) return;
    object.name = TypeName(typeid(*this));
    SetCameraToAnchors();
    InstantiateTutorialParts();
    Refresh();
}

void Tutorial::SetParams(TutorialPages newPage, Tutorials tutorial) {
    page = ToString(newPage);
    index = int(tutorial);
}

bool Tutorial::IsCurrentTutorial() const {
    return ProfileInfo::TutorialIndex() == index;
}

bool Tutorial::IsRecentlyFinished() const {
    return ProfileInfo::RecentlyFinishedTutorialIndex() == index;
}

bool Tutorial::IsOnPage() const {
    return GUIPager::ActivePage() && GUIPager::ActivePageName() == page;
}

bool Tutorial::IsActive() const {
    return IsCurrentTutorial() && IsOnPage();
}

void Tutorial::RefreshOn(std::initializer_list<EventId> events, int priority) {
    Dispatcher::Subscribe(events, this, &Tutorial::Refresh, priority);
}

Routine Tutorial::RefreshingRoutine() {
    holder->wrapper->Active(IsActive());
    co_await EndOfFrame;  // this only makes it a routine, like those of other steps
}

Routine Tutorial::Present(std::set<Element> hidden, std::optional<VoiceEventKey> voice) {
    constexpr double longestWaitForVoice = 5;  // seconds

    const bool isActive = IsActive();
    holder->wrapper->Active(isActive);
    if (!hidden.empty())  // they are shown again when this step requests it, or is gone
        Dispatcher::Send(EventId::ChangeElementStateRequest,
                         EventInfo_U({NetValue(ChangeElementStateRequestInfo{this, hidden, !isActive})}));
    co_await EndOfFrame;
    if (!voice) co_return;

    for (const double until = Now::realTime + longestWaitForVoice; !VoiceDispatcher::IsInitialized(); co_await NextFrame)
        if (Now::realTime > until) co_return;
    if (IsActive() && !std::exchange(didPlayVoice, true)) Dispatcher::Send(EventId::VoiceRequired, EventInfo_I(*voice));
}

// The profile is updated last, so handlers of TutorialCompleted still find this tutorial's index there.
void Tutorial::CloseTutorial() {
    if (!IsCurrentTutorial()) return;
    if (TutorialsController::Instance) TutorialsController::Instance->DestroyGroup(index);  // all steps of this tutorial
    object.Destroy();  // for a step without a group; takes effect at the end of the frame
    Dispatcher::Send(EventId::TutorialCompleted, EventInfo_I(index));
    ProfileInfo::accomplishedTutorials[static_cast<Tutorials>(index)] = true;
    ProfileInfo::SaveToServer();
}
