#pragma once

#include <map>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/Shared.h"
#include "engine/widgets/ClickableItem.h"
#include "game/foundation/events/EventInfo.h"
#include "game/hud/panels/BonusBuyingInfo.h"

class Counter;
class GroupAlpha;
class StatTableRow;
struct PlayerStat;

// The full-screen table of all players. It opens when the player's vehicle is destroyed, with a countdown to the respawn; when the player
// asks to leave, and while they wait for that; and at the end of the battle.
class StatTable : public Component {
public:
    INNER_ENUM(TableState, AfterDeath, Quit, BattleEnd, ExitWaiting, None)
    INNER_ENUM(RowType, Own, Friend, Enemy)
    using Statistics = std::map<int, Shared<PlayerStat>>;  // by player id

    static inline Ref<StatTable> instance;

    static bool OnScreen() { return instance && instance->onScreen; }
    static TableState State() { return OnScreen() ? instance->state : TableState::None; }

    // Both do nothing while the player waits to leave, because they would remove the button for staying.
    static void Show(const Statistics& statistics, TableState state);
    static void Hide();
    static void Refresh(const Statistics& statistics);

    // ---- What the scene sets
    Ref<StatTableRow> ownRowTemplate, otherRowTemplate, friendRowTemplate;
    Ref<SceneObject> friendEmptyRow, enemyEmptyRow;  // templates that fill up the teams' columns; may be missing
    Ref<SceneObject> tableBody, tableBody2;          // the columns; if not set, the children "Body" and "Body2"
    float rowSpacing = 0;
    int rowsBelowEachOther = 10;               // more players are shown in two smaller columns
    Ref<SceneObject> leftColumn, rightColumn;  // the place and size of those columns
    Ref<SceneObject> afterDeathPart, quitPart, waitingExitPart, battleEndPart;
    std::vector<Ref<GroupAlpha>> curtain;  // appears slowly after the player's death, so that they see what has happened
    Ref<Counter> counter, exitCounter;     // countdowns to the respawn and to the hangar
    // In the "newbie sandbox" are beginners who may respawn early for free (MiscTools::CheckNewbieSandBoxState).
    std::vector<Ref<SceneObject>> objectsActivatedIfNewbieSandBox, objectsActivatedIfVip, objectsDisactivatedIfVip;
    std::vector<Ref<SceneObject>> objectsActivatedIfDeathmatch, objectsActivatedIfTeamMode;
    Ref<ActivatedUpDownButton> btnHasten, btnBuyBonusAttack, btnBuyBonusReload;
    Ref<TextMesh> lblHastenPrice, lblAttackBonusPrice, lblReloadBonusPrice;
    Ref<TextMesh> lblHeader, lblMyTeamScore, lblEnemyTeamScore;  // may be missing

    // ---- What buttons do
    void ShowStatTable();  // outside the table
    void OnShareButtonPress();
    void OnHasten();
    void OnBuyBonusClick(Ref<ClickableItem> button);
    void OnBackToGameClick() { Hide(); }
    void OnExitToHangarClick();
    void QuitCancel();
    void OnEndClick();

    void WhenWoken() override;
    void EachFrame() override;

    // After BackButton, which opens the table with the same key that closes it. Otherwise the key would close the table, and BackButton
    // would open it again at once.
    static constexpr int frameOrder = 1;

    // Spare: nothing calls these.
    void SetLoading(bool loading);  // nothing is sold while it is loading

private:
    using Players = std::vector<Shared<PlayerStat>>;
    using Rows = std::vector<Ref<StatTableRow>>;

    void Init();
    static int TeamRows();  // half of all players, rounded up
    void ArrangeColumns(const Players& players);
    Vec3 PlaceOfRow(int index) const;
    Ref<StatTableRow> MakeRow(RowType type, const Ref<SceneObject>& column);
    void MakeColumn(Rows& rows, int count, RowType type, const Ref<SceneObject>& column);
    void MakeFillers(std::vector<Ref<SceneObject>>& fillers, const Ref<SceneObject>& from, const Ref<SceneObject>& column);

    void FillRows(const Statistics& statistics);
    size_t FillColumn(const Players& players, const Rows& rows, int count, bool hasOwn);
    void ShowTeamScores();

    void ShowNow(const Statistics& statistics, TableState shownState);
    void Close();
    void OnDisconnect();
    void MoveCurtain();
    void ShowButtons();
    void ShowAfterDeath();
    void ShowExitWaiting();
    void OnStatisticsChanged();
    void OnTankRespawned(int playerId);
    void OnMyTankRespawned();
    void OnStopRespawnCounter();
    void OnExitCounterStop();
    void OnBattleEnd();
    void OnBattleLeft();

    static bool IsHastenFree();
    Routine Share();
    void SetBonusPrice(int gold);
    void BlockBonuses(bool blocked);

    bool initiated = false, onScreen = false, waitingForExit = false, battleEnded = false, isLoading = false;
    TableState state = TableState::None;
    int openedInFrame = 0;
    double openedAt = 0;

    float rowHeight = 0;
    int rowsInColumn = 0;
    Pose upperPlace, lowerPlace;  // of the columns when one is below the other
    Ref<StatTableRow> mainRow;
    Rows friendRows, enemyRows;
    std::vector<Ref<SceneObject>> friendEmptyRows, enemyEmptyRows;

    BonusBuyingInfo buyAttack, buyReload;
    int currentBonusPrice = 0;  // gold; rises with each bonus that is bought in this battle
};
