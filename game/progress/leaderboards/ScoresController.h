#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "game/foundation/tools/OrderedMap.h"
#include "game/gui/pages/IActivated.h"
#include "game/options/Json.h"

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

// The box of the leaderboards in the hangar: a page for each period and area, and one for friends.
class ScoresController : public Component {
public:
    using OwnRows = OrderedMap<std::string, OrderedMap<std::string, Ref<ScoresItem>>>;  // by period, then area; none: not on that board
    struct PageName {
        std::string period, area;
    };
    static constexpr const char* REGKEY_SCORES_BOX_STATE = "ScoresBoxState";

    static inline Ref<ScoresController> Instance;
    static Json ScoresData;  // the boards as they last came

    Ref<LayoutBox> mainLayout;  // shown while the box is open
    Ref<ScrollableArea> scrollableArea;
    Ref<SceneObject> btnToggleArrow;                                  // turned upside down while the box is open
    Ref<SceneObject> arrow_ActiveWhenOpened, arrow_ActiveWhenClosed;  // for a box without one that turns
    Ref<IActivated> btnToggleActivationScript;
    Ref<PanelSwitch> topSwitcher, leftSwitcher;  // areas, periods
    Ref<FriendsScoresPage> friendsScores;
    Ref<SceneObject> mainBackground;  // the hangar's camera leaves fingers on it alone
    Ref<SceneObject> playerItemTemplate, clanItemTemplate, createClanItemTemplate;
    Ref<ScoresMenuBehaviourPlayer> playerMenuBehaviour;
    Ref<ScoresMenuBehaviourClan> clanMenuBehaviour;
    float overrideBottomPanelHeight = 0;  // stays free below the box; 0: the height of the main menu's lower panel
    int minPlaceForNextPanelSwitch = 5;   // the box opens on the first board where the player is behind this place
    float spaceBetweenItems = 8;
    Ref<LabelLocalizationAgent> timer;  // until the week's end
    bool IsScoresReceived = false;

    Routine ScoresReceived(Json stats);  // builds a row each frame. The box is hidden meanwhile, so another component must run it
    Ref<ScoresPage> CreatePage(const PageName& name, Ref<ScrollableArea> in, Ref<ScoresMenuBehaviourPlayer> playerMenu,
                               Ref<ScoresMenuBehaviourClan> clanMenu) const;
    void UpdatePlayer(const Tanks::Models::Player& player);

    const OwnRows& HighlightedItemByAreaByTime() const { return highlightedItemByAreaByTime; }
    std::optional<int> MyPlace() const;       // this week, in the area that is shown
    PageName GetPreferredScoresPage() const;  // either may be empty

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
    void ScoresWeeklyBonus();  // shows how long the week's tournament lasts
    Task<> FetchTournamentEnd();
    void VerticalAlign();
    void UpdateVisibility();
    void OnChangeElementStateRequest(const EventInfo_U& told);

    std::map<std::string, Ref<ScoresPage>> m_pages;  // by "week_world"
    std::map<std::string, PageOptions> m_options;    // by "week_world", and "friends"
    std::string m_currentKey;
    Ref<ScoresPage> m_currentPage;
    OwnRows highlightedItemByAreaByTime;
    std::vector<Ref<Component>> panelHiders;  // the box stays hidden while there is any
    Task<> fetchingTournamentEnd;
    int m_lastCamHeight = 0;  // the screen's lower edge when the box was last aligned to it
};
