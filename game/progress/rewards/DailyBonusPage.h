#pragma once

#include "engine/math/Vec.h"
#include "game/gui/pages/HangarPage.h"
#include "game/gui/pages/IQueueablePage.h"

class ActivatedUpDownButton;
class ClickableItem;
class Factory;
class TextMesh;
struct IActivated;
namespace Http {
class Response;
}

// The prizes for coming back every day. The page opens by itself while today's prize is waiting; the game server hands it out.
class DailyBonusPage : public HangarPage, public IQueueablePage {
public:
    static constexpr const char* PAGE = "DailyBonus";
    static inline Ref<DailyBonusPage> Instance;

    Ref<Factory> factory;
    Ref<TextMesh> header;
    Colour header_firstStringColor, header_playEverydayColor, header_gameNameColor, header_toGetBonusColor;
    Ref<IActivated> toggleButtonsActivator;  // on while there is something to take

    // Called by the button for this page, and each second while a prize is waiting and OpensByItself returns true.
    static void OpenOrUpdate();
    static bool OpensByItself() { return Instance && !Instance->hasFailed; }
    void OnTakeBonusClick(Ref<ClickableItem> button);
    void OnClick(Ref<ClickableItem> button);  // of the buttons that open and close the page

    void BeforeActivation() override {}
    void Activated() override {}

protected:
    void Create() override { Instance = this; }
    void Show() override;
    void ProfileChanged() override;

private:
    void ShowToday();
    void OnTaken();
    void EndWaiting();
    void OnNotTaken(const Http::Response& answer);

    Ref<ActivatedUpDownButton> btnPressed;  // set while the request is running
    bool hasFailed = false;  // then the page stops opening by itself until the next visit to the hangar, so that nobody gets stuck on it
};
