#include "game/social/leaderboards/ScoresController.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Preferences.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/InterfaceCamera.h"
#include "engine/widgets/LayoutBox.h"
#include "engine/widgets/ScrollableArea.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/pages/ChangeElementStateRequestInfo.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/pages/PanelSwitch.h"
#include "game/gui/windows/MessageBox.h"
#include "game/link/profile/HangarVisit.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"
#include "game/link/texts/ClockTexts.h"
#include "game/link/texts/LabelLocalizationAgent.h"
#include "game/options/GameDataClock.h"
#include "game/social/friends/FriendsScoresPage.h"
#include "game/social/leaderboards/ScoresItem.h"
#include "game/social/leaderboards/ScoresMenuBehaviourClan.h"
#include "game/social/leaderboards/ScoresMenuBehaviourPlayer.h"
#include "game/social/leaderboards/ScoresPageClans.h"
#include "game/social/networks/GameDataSocial.h"
#include "game/social/tournament/WeeklyAwardsInfo.h"

SCENE_CLASS(ScoresController, Component, mainLayout, scrollableArea, btnToggleArrow, arrow_ActiveWhenOpened, arrow_ActiveWhenClosed,
            btnToggleActivationScript, topSwitcher, leftSwitcher, friendsScores, mainBackground, playerItemTemplate, clanItemTemplate,
            createClanItemTemplate, playerMenuBehaviour, clanMenuBehaviour, overrideBottomPanelHeight, minPlaceForNextPanelSwitch,
            spaceBetweenItems, timer, OnToggle, ShowWeeklyAwardsInfoPage)

Json ScoresController::ScoresData;

static const std::string friends = "friends";

static std::string PageKey(const std::string& period, const std::string& area) {
    return period + "_" + area;
}

void ScoresController::WhenWoken() {
    Instance = this;
    const auto startTimer = [this] { Dispatcher::Subscribe(EventId::TimerTick, this, &ScoresController::ScoresWeeklyBonus); };
    Dispatcher::Subscribe(EventId::AfterHangarInit, this, startTimer);
    Dispatcher::Subscribe(EventId::MessageBoxChangeVisibility, this, &ScoresController::UpdateVisibility);
    Dispatcher::Subscribe(EventId::ChangeElementStateRequest, this, &ScoresController::OnChangeElementStateRequest);
}

void ScoresController::BeforeFirstFrame() {
    VerticalAlign();
    topSwitcher->OnPanelChanged = leftSwitcher->OnPanelChanged = {this, &ScoresController::PanelChanged};
    PanelChanged();

    const bool isClosedAtFirst = HangarVisit::FirstEnter() && ProfileInfo::Level() <= GameData::hideScoresTillLevel;
    SetActive(Preferences::GetInt(REGKEY_SCORES_BOX_STATE, isClosedAtFirst ? 0 : 1) != 0);
}

// ---- Building the pages

Routine ScoresController::ScoresReceived(Json stats) {
    // 1. A page for each board.
    ScoresData = stats;
    highlightedItemByAreaByTime.clear();
    for (auto period = stats.begin(); period != stats.end(); ++period) {
        if (!period->is_object()) continue;
        highlightedItemByAreaByTime[period.key()].clear();
        for (auto area = period->begin(); area != period->end(); ++area) {
            if (!area->is_object()) co_return DT::LogError("Data is null");
            const PageName name{period.key(), area.key()};
            co_await UpdatePage(name, *area);
            co_await NextFrame;
        }
    }
    HideAreasWithoutBoards();
    Dispatcher::Send(EventId::ScoresHighlightedItemsReady);
    HideAwardsWhereThereAreNone();

    // 2. The first page. A switcher updates its labels and arrows only when it is switched, so each is first switched to its current panel.
    const PageName preferred = GetPreferredScoresPage();
    for (const auto& switcher : {topSwitcher, leftSwitcher}) switcher->switchTo(switcher->CurrentPanel().key);
    topSwitcher->switchTo(preferred.area);  // an empty name leaves a switcher where it is
    leftSwitcher->switchTo(preferred.period);
    PanelChanged();

    // 3. The box appears.
    ScoresWeeklyBonus();
    IsScoresReceived = true;
    UpdateVisibility();
    Dispatcher::Send(EventId::ScoresBoxActivated);
}

Ref<ScoresPage> ScoresController::CreatePage(const PageName& name, Ref<ScrollableArea> in, Ref<ScoresMenuBehaviourPlayer> playerMenu,
                                             Ref<ScoresMenuBehaviourClan> clanMenu) const {
    const std::string key = PageKey(name.period, name.area);
    return name.area == "clans" ? ScoresPage::Create<ScoresPageClans>(key, in, clanItemTemplate, clanMenu)
                                : ScoresPage::Create<ScoresPagePlayers>(key, in, playerItemTemplate, playerMenu);
}

Routine ScoresController::UpdatePage(PageName name, Json data) {
    const JsonPrefs area(data);
    topSwitcher->SetSecondLabelForKey(name.area, area.ValueString("name", "Unknown"));
    highlightedItemByAreaByTime[name.period][name.area] = {};

    Ref<ScoresPage>& page = m_pages[PageKey(name.period, name.area)];
    if (page) {
        page->Clear();
    } else {
        page = CreatePage(name, scrollableArea, playerMenuBehaviour, clanMenuBehaviour);
        page->PlaceKey = name.area;
        page->object.Active(false);
    }

    const Json* rows = area.ValueObjectList("leaderBoard", nullptr);
    if (!rows) co_return DT::LogError("Can't get leaderboard for {0} - {1}", name.period, name.area);
    for (const Json& row : *rows) {
        page->AddItem(row);
        co_await NextFrame;
    }
    highlightedItemByAreaByTime[name.period][name.area] = page->Reposition();
}

void ScoresController::HideAreasWithoutBoards() {
    for (const auto& area : topSwitcher->panels) {
        const auto hasPage = [&](const PanelSwitch::PanelOpts& period) { return m_pages.contains(PageKey(period.key, area.key)); };
        // The game server sends "UNKNOWN" for an area that it doesn't know. "Unknown" means that it sent no name.
        const bool isUnknown = area.secondLabel == "UNKNOWN" && (area.key == "city" || area.key == "region");
        if (isUnknown || (area.key != friends && std::ranges::none_of(leftSwitcher->panels, hasPage))) topSwitcher->hide(area.key);
    }
}

void ScoresController::HideAwardsWhereThereAreNone() {
    WeeklyAwardsInfo::Table awards;
    try {
        awards = WeeklyAwardsInfo::WeeklyAwards();
    } catch (...) {
        LogFailure("reading the week's awards");  // the boards work without them
    }
    for (auto& panel : topSwitcher->panels) {
        const auto area = WeeklyAwardsInfo::WeeklyAwardAreaFromKey(panel.key);
        // The advanced panel is the button that opens the awards.
        if (!panel.isHided && !(area && awards.contains(*area))) panel.hideOnOpen.push_back(topSwitcher->advancedPanel.panel);
    }
}

void ScoresController::UpdatePlayer(const Tanks::Models::Player& player) {
    for (const auto& [key, page] : m_pages)
        if (const auto players = page.As<ScoresPagePlayers>()) players->UpdatePlayer(player);
    friendsScores->UpdatePlayer(player);
}

// ---- Which page is shown

ScoresController::PageName ScoresController::GetPreferredScoresPage() const {
    const auto isBehind = [this](const Ref<ScoresItem>& own) { return own->Place() > minPlaceForNextPanelSwitch; };
    if (ProfileInfo::Clan()) return {"", "clans"};
    if (const auto& own = friendsScores->HighlightedItem(); own && isBehind(own)) return {"", friends};

    PageName preferred;
    for (const auto& period : leftSwitcher->panels) {
        const auto rows = highlightedItemByAreaByTime.find(period.key);
        if (rows == highlightedItemByAreaByTime.end()) continue;
        preferred.period = period.key;
        for (const auto& area : topSwitcher->panels) {
            const auto own = rows->second.find(area.key);
            if (own == rows->second.end()) continue;
            preferred.area = area.key;
            if (!own->second || isBehind(own->second)) return preferred;
        }
    }
    return preferred;
}

std::optional<int> ScoresController::MyPlace() const {
    const auto page = m_pages.find(PageKey("week", topSwitcher->CurrentPanel().key));
    if (page == m_pages.end() || !page->second->HighlightedItem()) return std::nullopt;
    return page->second->HighlightedItem()->Place();
}

void ScoresController::PanelChanged() {
    // 1. Remember how far the current page was scrolled.
    if (m_currentPage) m_options[m_currentKey].position = scrollableArea->Value();
    if (m_currentPage) m_currentPage->object.Active(false);

    // 2. The new page, if this period and area have one.
    const std::string& area = topSwitcher->CurrentPanel().key;
    m_currentKey = area == friends ? friends : PageKey(leftSwitcher->CurrentPanel().key, area);
    friendsScores->object.Active(area == friends);
    const auto found = m_pages.find(m_currentKey);
    m_currentPage = found != m_pages.end() ? found->second : Ref<ScoresPage>();
    if (area == friends) m_currentPage = friendsScores;
    if (!m_currentPage) return scrollableArea->ContentLength(0);

    // 3. The page opens at the player's own row the first time, and later where it was left.
    PageOptions& options = m_options[m_currentKey];
    if (std::exchange(options.isFirstOpen, false)) {
        if (area == friends) m_currentPage->Reposition();  // it has a row for inviting friends even before their scores arrive
        m_currentPage->scrollToHighlightedItem = true;     // the page does this in a later frame, after the position is set below
    }
    m_currentPage->object.Active(true);
    scrollableArea->contentContainer = &m_currentPage->object;
    scrollableArea->ContentLength(m_currentPage->ContentLength());
    scrollableArea->Value(options.position);
}

// ---- The week's tournament

void ScoresController::ShowWeeklyAwardsInfoPage() {
    const auto& area = topSwitcher->CurrentPanel();
    WeeklyAwardsInfo::Instance->ShowWeeklyAwardsInfoPage(MyPlace(), area.key, area.secondLabel);
    ScoresWeeklyBonus();
}

void ScoresController::ScoresWeeklyBonus() {
    const long long seconds = std::max(0LL, GameData::weeklyTournamentEndTime - (long long)GameData::CorrectedCurrentTimeStamp());
    if (seconds == 0 && !fetchingTournamentEnd.Running()) fetchingTournamentEnd = FetchTournamentEnd();

    const std::string text = Clock::GetTimerString(seconds);
    if (timer && !text.empty()) timer->Parameter(text);
    if (const auto info = WeeklyAwardsInfo::Instance; info && info->lblTimer && GUIPager::ActivePageName() == "WeeklyAwardsInfo")
        info->lblTimer->text = text;
}

Task<> ScoresController::FetchTournamentEnd() {
    const auto response = co_await Http::Manager::Send(Http::Manager::CreateRequest("/tournament/info"));
    if (response->HaveErrors) co_return DT::LogError("Failed to get weeklyTournamentEndTime");
    const long long before = std::exchange(GameData::weeklyTournamentEndTime, response->Prefs.ValueLong("endTime"));
    if (GameData::weeklyTournamentEndTime > before) ProfileInfo::SaveToServer();  // the answer to the save brings the player's awards
}

// ---- Open, closed and out of the way

void ScoresController::OnToggle() {
    SetActive(!mainLayout->object.Active());
}

void ScoresController::SetActive(bool open) {
    mainLayout->object.Active(open);
    Dispatcher::Send(EventId::TouchableAreaChanged);
    if (btnToggleArrow) {
        btnToggleArrow->pose.rotation = Quat::Euler({0, 0, open ? 180.f : 0.f});
    } else {
        if (arrow_ActiveWhenOpened) arrow_ActiveWhenOpened->Active(open);
        if (arrow_ActiveWhenClosed) arrow_ActiveWhenClosed->Active(!open);
    }
    if (btnToggleActivationScript) btnToggleActivationScript->Activated(open);
    Preferences::SetInt(REGKEY_SCORES_BOX_STATE, open);
}

void ScoresController::EachFrameLate() {
    const int bottom = int(HangarVisit::current->Sprite2dGuiCamera()->ScreenExtents().y);
    if (std::exchange(m_lastCamHeight, bottom) != bottom) VerticalAlign();
}

void ScoresController::VerticalAlign() {
    const Box panel = HangarVisit::current->mainMenuBottomPanelRenderer->Bounds();
    const float free = overrideBottomPanelHeight != 0 ? overrideBottomPanelHeight : panel.max.y - panel.min.y;
    const float screenBottom = HangarVisit::current->Sprite2dGuiCamera()->ScreenExtents().y;
    // Only the lower edge moves.
    mainLayout->Reshape({0, free + screenBottom - mainLayout->MinBounds().y, 0}, {});
}

void ScoresController::UpdateVisibility() {
    std::erase_if(panelHiders, [](const auto& hider) { return !hider; });
    object.Active(IsScoresReceived && !MessageBox::IsShown() && panelHiders.empty());
}

void ScoresController::OnChangeElementStateRequest(const EventInfo_U& event) {
    const auto& request = event[0].As<ChangeElementStateRequestInfo>();
    if (!request.ForMe(ChangeElementStateRequestInfo::Element::ScoresController)) return;
    std::erase(panelHiders, request.sender);
    if (!request.state) panelHiders.push_back(request.sender);
    UpdateVisibility();
}
