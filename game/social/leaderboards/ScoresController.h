#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "game/foundation/tools/Json.h"
#include "game/foundation/tools/OrderedMap.h"
#include "game/gui/pages/IActivated.h"

class FriendsScoresPage;
class LabelLocalizationAgent;
class LayoutBox;
class PanelSwitch;
class ScoresItem;
class ScoresMenuBehaviourClan;
class ScoresMenuBehaviourPlayer;
class ScoresPage;
class ScrollableArea;
struct EventInfo_U;
namespace Tanks::Models {
struct Player;
}

// The hangar's leaderboard box, with a page for each period and area, and one for friends.
class ScoresController : public Component {
public:
    // The player's own rows by period, then area; null where the player isn't listed.
    using OwnRows = OrderedMap<std::string, OrderedMap<std::string, Ref<ScoresItem>>>;
    struct PageName {
        std::string period, area;
    };
    static constexpr const char* REGKEY_SCORES_BOX_STATE = "ScoresBoxState";

    static inline Ref<ScoresController> Instance;
    static Json ScoresData;  // the boards as last received

    Ref<LayoutBox> mainLayout;  // shown while the box is open
    Ref<ScrollableArea> scrollableArea;
    Ref<SceneObject> btnToggleArrow;                                  // turned upside down while the box is open
    Ref<SceneObject> arrow_ActiveWhenOpened, arrow_ActiveWhenClosed;  // for boxes without btnToggleArrow
    Ref<IActivated> btnToggleActivationScript;
    Ref<PanelSwitch> topSwitcher, leftSwitcher;  // areas, periods
    Ref<FriendsScoresPage> friendsScores;
    Ref<SceneObject> mainBackground;  // the hangar's camera ignores touches on it
    Ref<SceneObject> playerItemTemplate, clanItemTemplate, createClanItemTemplate;
    Ref<ScoresMenuBehaviourPlayer> playerMenuBehaviour;
    Ref<ScoresMenuBehaviourClan> clanMenuBehaviour;
    float overrideBottomPanelHeight = 0;  // kept free below the box; 0 means the height of the main menu's bottom panel
    int minPlaceForNextPanelSwitch = 5;   // the box opens on the first board where the player is below this place or isn't listed
    float spaceBetweenItems = 8;
    Ref<LabelLocalizationAgent> timer;  // counts down to the end of the week
    bool IsScoresReceived = false;

    // Builds one row per frame. Another component must run this routine: the box is hidden meanwhile, and hidden objects run none.
    Routine ScoresReceived(Json stats);
    Ref<ScoresPage> CreatePage(const PageName& name, Ref<ScrollableArea> in, Ref<ScoresMenuBehaviourPlayer> playerMenu,
                               Ref<ScoresMenuBehaviourClan> clanMenu) const;
    void UpdatePlayer(const Tanks::Models::Player& player);  // with newer data, fetched for the page about that player

    const OwnRows& HighlightedItemByAreaByTime() const { return highlightedItemByAreaByTime; }
    std::optional<int> MyPlace() const;       // this week, in the area that is shown
    PageName GetPreferredScoresPage() const;  // the page to open with; an empty part changes nothing

    void OnToggle();
    void SetActive(bool open);
    void ShowWeeklyAwardsInfoPage();

    void WhenWoken() override;
    void BeforeFirstFrame() override;
    void EachFrameLate() override;

private:
    struct PageOptions {
        float position = 0;
        bool isFirstOpen = true;
    };

    Routine UpdatePage(PageName name, Json data);
    void HideAreasWithoutBoards();
    void HideAwardsWhereThereAreNone();
    void PanelChanged();
    void ScoresWeeklyBonus();  // each second: shows how much time the week's tournament has left
    Task<> FetchTournamentEnd();
    void VerticalAlign();
    void UpdateVisibility();
    void OnChangeElementStateRequest(const EventInfo_U& event);

    std::map<std::string, Ref<ScoresPage>> m_pages;  // by "week_world"
    std::map<std::string, PageOptions> m_options;    // by "week_world", and "friends"
    std::string m_currentKey;
    Ref<ScoresPage> m_currentPage;
    OwnRows highlightedItemByAreaByTime;
    std::vector<Ref<Component>> panelHiders;  // components that want the box hidden; one is enough
    Task<> fetchingTournamentEnd;
    int m_lastCamHeight = 0;  // the screen's lower edge when the box was last aligned to it
};
