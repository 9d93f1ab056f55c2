/*
 * Opens one page at a time: SetActivePage hides all pages, Show reveals the chosen one and then
 * tells the listeners. Each opening may add to the history, which Back consumes from its end.
 * Pages and actions that should wait are queued, and ProcessQueues, started by
 * OnReadyToStartWindowsQueue, takes at most one of them per frame while the main menu is free.
 * History and queues are static and are reset when a pager wakes; queued entries point into that
 * pager's `pages`.
 */
#include "game/gui/pages/GUIPager.h"

#include "engine/data/SceneClass.h"
#include "engine/input/BackKey.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/pages/IQueueablePage.h"
#include "game/gui/pages/ShowHideGUIPage.h"
#include "game/gui/windows/MessageBox.h"
#include "game/link/analytics/GoogleAnalyticsWrapper.h"
#include "game/link/profile/HangarEvents.h"
#include "game/link/profile/HangarVisit.h"
#include "game/sound/AudioDispatcher.h"

SCENE_RECORD(GUIPager::Page, name, awakeOnLoad, objects, queueablePage, template_, parentForInstantiating, allowCamRotationControl,
             allowCamRotation, needsAnswer)
SCENE_CLASS(GUIPager, Component, pages, objectsToActivateOnAwake, debug)

Event<std::string, std::string> GUIPager::OnPageChange;
std::vector<GUIPager::HistoryPage> GUIPager::PagesHistory;
std::deque<GUIPager::QueueablePage> GUIPager::PagesQueue;
std::deque<Handler<>> GUIPager::ActionsQueue;
std::set<std::string> GUIPager::mutedPages, GUIPager::disabledDynamicPages;

static const std::string mainMenu = "MainMenu";

// Traces each step if `debug` is set. Nothing has failed: logged as errors, the steps stand out.
template <class... A>
static void DebugLog(const A&... message) {
    if (GUIPager::Instance && GUIPager::Instance->debug) DT::LogError(message...);
}

// Returns early if nothing changes. Pages start as inactive, so WhenWoken has to call Refresh to
// hide their objects: Active(false) would do nothing there.
void GUIPager::Page::Active(bool on) {
    if (on == active) return;
    active = on;
    if (hangarPage) hangarPage->SetActive(on);
    Refresh();
}

void GUIPager::Page::Refresh() {
    for (const auto& object : objects) {
        if (object)
            object->Active(active);
        else
            DT::LogError("Object in Page {0} is NULL! Check GuiPager on prefab Hangar", name);
    }
}

void GUIPager::WhenWoken() {
    // A pager without pages, or a second one, switches itself off before it touches the static
    // history and queues, which belong to the first.
    if (pages.empty() || Instance) return object.Active(false);
    Instance = this;
    // These are static and may still hold entries from an earlier pager. The sets of muted and
    // disabled pages are kept, because they are filled from outside.
    PagesHistory.clear();
    PagesQueue.clear();
    ActionsQueue.clear();

    // 1. Create the pages that come from templates.
    for (auto& page : pages) {
        if (!page.template_ || !page.parentForInstantiating || disabledDynamicPages.contains(page.name)) continue;
        const auto made = page.template_->Copy(page.parentForInstantiating);
        // Puts the copy at its parent's origin.
        made->pose.position = {};
        page.hangarPage = made->Get<IActivatable>();
    }

    // 2. Wake the objects that must receive events before they are first shown.
    for (const auto& one : objectsToActivateOnAwake)
        if (one) one->Active(true);
    // Objects that are already shown are skipped here; step 3 hides them with the rest.
    for (const auto& page : pages)
        for (const auto& one : page.objects)
            if (page.awakeOnLoad && one && !one->Shown()) {
                one->Active(true);
                one->Active(false);
            }

    // 3. Hide all pages until the first one is opened.
    for (auto& page : pages) page.Refresh();
    Dispatcher::Subscribe(EventId::OnReadyToStartWindowsQueue, this, &GUIPager::ReadyToStartWindowsQueueHandler);
    // Pages opened by this event get the default options: they count for the history and have no
    // voice line.
    Dispatcher::Subscribe(EventId::ShowNextPage, this, [](const std::string& pageName) { SetActivePage(pageName); });
}

void GUIPager::WhenDestroyed() {
    if (!Instance || Instance == this) PagesQueue.clear();  // its entries point into this pager's pages, never into a second pager's
}

// Returns null for an unknown name, and the first match if a name occurs twice.
GUIPager::Page* GUIPager::Find(const std::string& pageName) {
    const auto found = std::ranges::find(pages, pageName, &Page::name);
    return found == pages.end() ? nullptr : &*found;
}

// Still returns the last page after an unknown name has hidden everything, so ask the page's
// Active() whether it is visible.
GUIPager::Page* GUIPager::ActivePage() {
    return Instance ? Instance->activePage : nullptr;
}

std::string GUIPager::ActivePageName() {
    return ActivePage() ? ActivePage()->name : "";
}

// Opening the page that is already visible does nothing: its parameters, the history and the
// listeners stay untouched.
void GUIPager::SetActivePage(const std::string& pageName, PageOptions options) {
    DebugLog("SetActivePage to: {0}", pageName);
    if (!Instance) return DT::LogError("GUIPager.SetActivePage(), Instance == null");
    GUIPager& self = *Instance;

    // 1. An unknown name hides all pages but leaves `activePage` set, so check that it is visible.
    if (self.activePage && self.activePage->Active() && self.activePage->name == pageName) return;

    // 2. The history includes the page that is now opened, but never the very first one.
    if (self.activePage && options.AddToHistory) PagesHistory.push_back({pageName, options.AddToHistory, options.VoiceEventId});

    // 3. Hide all pages and show the new one.
    for (auto& page : self.pages) {
        page.Active(false);
        // Parameters belong to a single opening, so those of the page just closed are dropped,
        // too.
        page.WindowData = {};
    }
    if (Page* page = self.Find(pageName)) return self.Show(*page, std::move(options));

    // The check for the main menu's own name prevents endless recursion through ToMainMenu if that
    // page is missing.
    if (HangarVisit::current && pageName != mainMenu) {
        DT::LogError("There is no page with name {0} in pager. Go to MainMenu", pageName);
        ToMainMenu();
    } else {
        DT::LogError("There is no page with name {0} in pager. All pages disactivated.", pageName);
    }
}

// A handler of OnPageChange may open yet another page, so the code after that event uses `page`, not `activePage`.
void GUIPager::Show(Page& page, PageOptions options) {
    // The parameters and `activePage` are set before the objects appear, so code that runs when
    // they are shown can already read them.
    page.WindowData = std::move(options.WindowData);
    page.VoiceEventId = options.VoiceEventId;
    if (activePage) prevPageName = activePage->name;
    // A copy, because a handler that opens another page changes `prevPageName` before the event
    // below is sent.
    const std::string previous = prevPageName;
    activePage = &page;
    page.Active(true);
    for (const auto& one : page.objects)
        if (const auto moving = one ? one->Get<ShowHideGUIPage>() : Ref<ShowHideGUIPage>()) moving->MoveToDefaultPosition();

    DebugLog("OnPageChange({0}, {1})", previous, page.name);
    OnPageChange(previous, page.name);
    Dispatcher::Send(EventId::PageChanged, PageChange{previous, page.name});
    // The main menu is the root of the history. A page X opened from it leaves only X there; Back
    // then drops X as the current page, finds nothing more and returns to the main menu.
    if (page.name == mainMenu) ClearHistory();
    Dispatcher::Send(EventId::VoiceRequired, EventInfo_I(options.VoiceEventId));
    GoogleAnalyticsWrapper::LogScreen(page.name);
}

// With the history A, B and B open, this drops B, takes A and opens it, which adds A again. If C
// was opened without being added, B is still last and is the one that opens. Window parameters
// aren't stored, so a page reopened here has none.
void GUIPager::Back() {
    while (!PagesHistory.empty()) {
        // Copied, because pop_back destroys the entry.
        const HistoryPage last = PagesHistory.back();
        PagesHistory.pop_back();
        if (last.PageName != ActivePageName())
            return SetActivePage(last.PageName, {.AddToHistory = last.AddToHistory, .VoiceEventId = last.VoiceEventId});
    }
    ToMainMenu();
}

void GUIPager::ToMainMenu() {
    SetActivePage(mainMenu);
    if (HangarVisit::current && backSound) AudioDispatcher::PlayClip(backSound);
}

void GUIPager::ClearHistory() {
    PagesHistory.clear();
}

// Needs an existing pager, as the entry points to one of its pages. Muted names are dropped
// silently, unknown ones with an error. The same page can be queued twice; QueueContainsPage tells
// whether it is waiting.
void GUIPager::EnqueuePage(const std::string& pageName, PageOptions options) {
    if (mutedPages.contains(pageName)) return;
    Page* page = Instance->Find(pageName);
    if (!page) return DT::LogError("Pages doesn't have {0} page", pageName);
    PagesQueue.push_back({page, std::move(options)});
    DebugLog("Page {0} enqueued", pageName);
}

void GUIPager::EnqueueAction(Handler<> action) {
    if (!action) return;
    ActionsQueue.push_back(std::move(action));
    DebugLog("Action enqueued");
}

bool GUIPager::QueueContainsPage(const std::string& pageName) {
    return std::ranges::any_of(PagesQueue, [&](const QueueablePage& queued) { return queued.Page->name == pageName; });
}

Routine GUIPager::ProcessQueues() {
    DebugLog("Started ProcessQueues() coroutine");
    // The wait is in the loop's header, so `continue` also passes through it and the conditions
    // are tested again in the next frame.
    for (;; co_await NextFrame) {
        if (ActivePageName() != mainMenu || MessageBox::IsShown() || BackKey::Claimed()) continue;
        if (!PagesQueue.empty()) {
            // Copied and removed before it opens, so handlers that run meanwhile may change the
            // queue. Once another page is open, the rest wait until the player is back in the main
            // menu.
            const QueueablePage next = PagesQueue.front();
            PagesQueue.pop_front();
            DebugLog("Setting active queuedPage: {0}", next.Page->name);
            SetActivePage(next);
        } else if (!ActionsQueue.empty()) {
            const Handler<> action = ActionsQueue.front();
            ActionsQueue.pop_front();
            DebugLog("Executing action");
            try {
                action();
            } catch (...) {
                LogFailure("a queued action");  // the remaining actions still run
            }
        }
    }
}

// BeforeActivation runs while the previous page is still shown, Activated after the listeners have
// heard of the change. A page without a listener still opens.
void GUIPager::SetActivePage(const QueueablePage& queuedPage) {
    const Ref<SceneObject>& pageObject = queuedPage.Page->queueablePage;
    if (!pageObject) DT::LogError("IQueuedPage castable component's GO for page {0} is not set in GUIPager!", queuedPage.Page->name);
    const auto listener = pageObject ? pageObject->Get<IQueueablePage>() : Ref<IQueueablePage>();
    if (listener) listener->BeforeActivation();
    SetActivePage(queuedPage.Page->name, queuedPage.Options);
    if (listener) listener->Activated();
}
