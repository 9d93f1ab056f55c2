/*
 * Turns events of the hangar, the profile and the wrapper's visibility into an ordered series of
 * hooks for derived pages: Create, Init, ProfileChanged, then Show and Hide as the wrapper
 * changes. Until Init is done, the other events are ignored, and AfterHangarInit then catches up.
 */
#include "game/gui/pages/HangarPage.h"

#include <utility>

#include "engine/data/SceneClass.h"
#include "engine/widgets/CameraAnchor.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/pages/StateActiveChangeNotifier.h"
#include "game/link/profile/HangarVisit.h"
#include "game/options/GameData.h"

SCENE_CLASS(HangarPage, Component, assignCameraToAnchors, m_wrapper)

void HangarPage::WhenWoken() {
    if (!m_wrapper) FindWrapper();
    if (!m_wrapper) return DT::LogError("Wrapper must be set on /{0} for proper work!", object.Path());

    SetActive(false);
    Dispatcher::Subscribe(EventId::AfterHangarInit, this, &HangarPage::AfterHangarInit);
    Dispatcher::Subscribe(EventId::ProfileInfoLoadedFromServer, this, &HangarPage::ProfileLoaded);
    m_wrapper->OnActiveStateChanged += {this, &HangarPage::WrapperActiveStateChanged};

    // The wrapper has just been hidden, so the search must include hidden objects.
    if (assignCameraToAnchors)
        for (const auto& anchor : m_wrapper->object.GetBelow<CameraAnchor>(HiddenToo))
            if (!anchor->camera) anchor->camera = GameData::CurSceneGuiCamera();
    Create();
}

void HangarPage::FindWrapper() {
    auto child = object.Child("Wrapper");
    if (!child) child = object.Child("wrapper");
    if (!child) return;
    m_wrapper = child->Get<StateActiveChangeNotifier>();
    if (!m_wrapper) m_wrapper = child->Add<StateActiveChangeNotifier>();
}

// Switches only the wrapper. Show and Hide follow from its notifier.
void HangarPage::SetActive(bool on) {
    m_wrapper->object.Active(on);
}

bool HangarPage::IsActive() const {
    return m_wrapper && m_wrapper->object.Active();
}

// A page created after the hangar was initialised has missed the event.
void HangarPage::BeforeFirstFrame() {
    if (m_wrapper && HangarVisit::IsReady()) AfterHangarInit();
}

void HangarPage::AfterHangarInit() {
    // Both BeforeFirstFrame and the event can lead here; only the first call counts.
    if (std::exchange(m_isHangarInitiated, true)) return;
    Init();
    // Set after Init, so that no other hook runs on a page that is half set up.
    m_isInitiated = true;
    ProfileChanged();
    if (IsActive()) Show();
}

void HangarPage::WrapperActiveStateChanged(bool active) {
    if (!m_isInitiated) return;
    if (!active) return Hide();
    // Comes before Show, which can rely on current data. Several loads while hidden cause one
    // call.
    if (std::exchange(m_callProfileChanged, false)) ProfileChanged();
    Show();
}

void HangarPage::ProfileLoaded() {
    if (!m_isInitiated) return;
    if (IsActive())
        ProfileChanged();
    else
        m_callProfileChanged = true;
}

void HangarPage::WhenDestroyed() {
    if (m_wrapper) Destroy();  // without a wrapper, Create wasn't called
}
