#pragma once

#include <map>
#include <vector>

#include "engine/objects/Shared.h"
#include "engine/sprites/ClickableItem.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/EventInfo.h"
#include "game/hud/BonusBuyingInfo.h"

class Counter;
class StatTableRow;
struct PlayerStat;

// The full-screen table of all players. It comes up after the own vehicle's death, with the countdown to its return; when the
// player asks to leave, and while he waits for that; and at the end of the battle.
class StatTable : public Component {
public:
    INNER_ENUM(TableState, AfterDeath, Quit, BattleEnd, ExitWaiting, None)
    INNER_ENUM(RowType, Own, Friend, Enemy)
    using Statistics = std::map<int, Shared<PlayerStat>>;  // by player id

    static inline Ref<StatTable> instance;
    static Event<> OnStopRespawnCounter;  // the own vehicle comes back

    static bool OnScreen() { return instance && instance->onScreen; }
    static TableState State() { return instance ? instance->state : TableState::None; }
    static inline int MyVehicleRank = 0;
    static inline bool IsEnoughPlayers = false;

    static void Show(const Statistics& statistics, int ownId, TableState state);
    static void Hide();
    static void Refresh(const Statistics& statistics);

    // ---- What the scene sets
    Ref<StatTableRow> ownRowTemplate, otherRowTemplate, friendRowTemplate;
    Ref<SceneObject> friendEmptyRow, enemyEmptyRow;  // fill the columns up
    float rowSpacing = 0;
    Ref<SceneObject> afterDeathPart, quitPart, waitingExitPart, battleEndPart;
    Ref<Counter> counter, exitCounter;  // to the respawn, to the hangar
    std::vector<Ref<SceneObject>> objectsActivatedIfNewbieSandBox, objectsActivatedIfVip, objectsDisactivatedIfVip;
    std::vector<Ref<SceneObject>> objectsActivatedIfDeathmatch, objectsActivatedIfTeamMode;
    Ref<ActivatedUpDownButton> btnHasten, btnBuyBonusAttack, btnBuyBonusReload;
    Ref<TextMesh> lblAttackBonusPrice, lblReloadBonusPrice;
    Ref<TextMesh> lblHeader, lblMyTeamScore, lblEnemyTeamScore;
    Ref<SceneObject> tableBody, tableBody2;  // the columns; none: the children "Body" and "Body2"

    // ---- What its buttons do
    void OnHasten();
    void OnBuyBonusClick(Ref<ClickableItem> button);
    void OnBackToGameClick() { Hide(); }
    void OnExitToHangarClick();
    void QuitCancel();
    void OnEndClick();
    void OnShareButtonPress();
    void SetLoading(bool loading);

    void WhenWoken() override;
    void EachFrame() override;
    void WhenDestroyed() override;

private:
    using Players = std::vector<Shared<PlayerStat>>;
    using Rows = std::vector<Ref<StatTableRow>>;

    void Init();
    void MakeRows(Rows& rows, int count, RowType type, const Ref<SceneObject>& column);
    Ref<StatTableRow> MakeRow(RowType type, const Ref<SceneObject>& column);

    void ShowNow(const Statistics& statistics, TableState shownState);
    void ShowPart(TableState shownState);
    void FillRows(const Statistics& statistics);
    int FillColumn(const Players& players, Rows& rows, int count, bool hasOwn);
    void ShowTeamScores();

    bool HastenIsFree() const;
    void UpdateHastenButton();
    void RefreshBonusButtons();
    void SetBonusPrice(int price);
    void OnMyTankRespawned();
    void OnRespawnCounterStop() { OnStopRespawnCounter(); }
    void OnExitCounterStop();
    Routine Share();

    bool initiated = false, onScreen = false;
    TableState state = TableState::None;
    float rowHeight = 0;
    Ref<StatTableRow> mainRow;
    Rows friendRows, enemyRows;
    std::vector<Ref<SceneObject>> friendEmptyRows, enemyEmptyRows;

    BonusBuyingInfo buyAttack, buyReload;
    int currentBonusPrice;  // gold
    bool bonusBought = false, isLoading = false;

    bool waitingForExit = false;
    bool afterDeathScheduled = false;  // the table after a death comes up when the player decides to stay
};
