#pragma once

#include <deque>
#include <set>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/Shared.h"
#include "game/gui/pages/IActivatable.h"
#include "game/gui/pages/ParamDict.h"

class AudioClip;

// Shows one full-screen page of the hangar at a time and keeps the history for going back. One of the pages must be named "MainMenu".
class GUIPager : public Component {
public:
    struct Page {
        std::string name;
        bool awakeOnLoad = false;               // its objects wake with the pager, not when they are first shown
        std::vector<Ref<SceneObject>> objects;  // shown with the page
        Ref<SceneObject> queueablePage;         // the object with its IQueueablePage
        Ref<SceneObject> template_;             // copied as a child of `parentForInstantiating` when the pager wakes
        Ref<SceneObject> parentForInstantiating;
        bool allowCamRotationControl = false;  // the player may turn the camera
        bool allowCamRotation = true;          // the camera may turn by itself
        bool needsAnswer = false;              // the Back key doesn't close it

        Ref<IActivatable> hangarPage;  // on the template's copy
        int VoiceEventId = -1;         // this and the next are from the PageOptions that last opened it
        ParamDict WindowData;

        bool Active() const { return active; }
        void Active(bool on);
        bool AllowCamRotationControl() const { return allowCamRotationControl; }
        bool AllowCamRotation() const { return allowCamRotationControl || allowCamRotation; }
        void Refresh();  // shows or hides its objects

    private:
        bool active = false;
    };
    struct HistoryPage {
        std::string PageName;
        bool AddToHistory = true;  // always true: other pages aren't stored
        int VoiceEventId = -1;

        // Spare: nothing calls these.
        void Clean() { VoiceEventId = -1; }
    };
    struct PageOptions {
        bool AddToHistory = true;  // false: going back skips the page
        int VoiceEventId = -1;     // the VoiceEventKey of the line spoken when it opens; -1: none
        ParamDict WindowData{};    // parameters for the page
    };
    struct QueueablePage {
        GUIPager::Page* Page;
        PageOptions Options;
    };

    static inline Ref<GUIPager> Instance;
    static Page* ActivePage();  // null before the first one
    static std::string ActivePageName();

    static void SetActivePage(const std::string& pageName) { SetActivePage(pageName, PageOptions()); }
    static void SetActivePage(const std::string& pageName, PageOptions options);
    static void SetActivePage(const QueueablePage& queuedPage);
    static void Back();
    static void ToMainMenu();  // also plays the sound for going back
    static void ClearHistory();
    static inline Shared<AudioClip> backSound;  // set by the hangar

    // Queued pages and actions wait until the player is in the main menu with nothing open on top of it. Pages go before actions.
    static void EnqueuePage(const std::string& pageName) { EnqueuePage(pageName, PageOptions()); }
    static void EnqueuePage(const std::string& pageName, PageOptions options);
    static void EnqueueAction(Handler<> action);
    static bool QueueContainsPage(const std::string& pageName);

    // Raised just before EventId::PageChanged, with the previous page (empty at first) and the new one.
    static Event<std::string, std::string> OnPageChange;
    static std::vector<HistoryPage> PagesHistory;  // the last is the current page
    static std::deque<QueueablePage> PagesQueue;
    static std::deque<Handler<>> ActionsQueue;
    static std::set<std::string> mutedPages;            // never queued: tests and rounds list pages that would get in their way
    static std::set<std::string> disabledDynamicPages;  // their templates aren't copied; fill it before the pager wakes

    std::vector<Page> pages;
    std::vector<Ref<SceneObject>> objectsToActivateOnAwake;
    bool debug = false;

    void WhenWoken() override;
    void WhenDestroyed() override;

private:
    Page* Find(const std::string& pageName);
    void Show(Page& page, PageOptions options);
    void ReadyToStartWindowsQueueHandler() { Run(ProcessQueues()); }
    Routine ProcessQueues();

    Page* activePage = nullptr;  // points into `pages`, which is never resized
    std::string prevPageName;
};
