#pragma once

#include <deque>
#include <set>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "game/gui/pages/IActivatable.h"
#include "game/gui/pages/ParamDict.h"

// Shows one full-screen page of the hangar at a time, by name, and knows the way back to "MainMenu", which must be among them.
class GUIPager : public Component {
public:
    struct Page {
        std::string name;
        bool awakeOnLoad = false;               // its objects wake with the pager, not when they are first shown
        std::vector<Ref<SceneObject>> objects;  // shown with the page
        Ref<SceneObject> queueablePage;         // bears its IQueueablePage
        Ref<SceneObject> template_;             // copied below `parentForInstantiating` when the pager wakes
        Ref<SceneObject> parentForInstantiating;
        bool allowCamRotationControl = false;  // the player may turn the camera
        bool allowCamRotation = true;          // the camera may turn by itself

        Ref<IActivatable> hangarPage;  // the template's copy
        int VoiceEventId = -1;         // this and the next from the PageOptions with which it was last opened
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
        bool AddToHistory = true;  // always: other pages aren't kept
        int VoiceEventId = -1;

        // Spare: nothing calls these.
        void Clean() { VoiceEventId = -1; }
    };
    struct PageOptions {
        bool AddToHistory = true;  // false: the way back passes over the page
        int VoiceEventId = -1;     // the VoiceEventKey of what is spoken when it opens; -1: nothing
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
    static void ToMainMenu();  // with the sound of going back
    static void ClearHistory();

    // These wait until the player rests in the main menu, with no message or screen of the system over it. Pages come before actions.
    static void EnqueuePage(const std::string& pageName) { EnqueuePage(pageName, PageOptions()); }
    static void EnqueuePage(const std::string& pageName, PageOptions options);
    static void EnqueueAction(Handler<> action);
    static bool QueueContainsPage(const std::string& pageName);

    static Event<std::string, std::string> OnPageChange;  // the previous page, empty at first, and the new one
    static std::vector<HistoryPage> PagesHistory;         // the last is the page that is shown
    static std::deque<QueueablePage> PagesQueue;
    static std::deque<Handler<>> ActionsQueue;
    static std::set<std::string> mutedPages;            // are never queued: tests and rounds name those that would get in their way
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

    Page* activePage = nullptr;  // one of `pages`, which stay as they are
    std::string prevPageName;
};
