#include "game/hangar/aftermath/AfterBattleStatisticFrame.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "game/battle/report/BattleServer.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/texts/Localizer.h"
#include "game/options/MiscToolsNumbers.h"

SCENE_CLASS(BattleStatisticsFrameRow, Component, statFieldName, statValue)
SCENE_CLASS(AfterBattleStatisticFrame, Component, battleStatisticsFrameRow, columnWrapper, lblBattleStatistics, interval)

void AfterBattleStatisticFrame::FillStatisticFrame() {
    const Http::BattleResult& result = Http::BattleServer::Instance()->result;
    AddRow("lblAccuracyInBattle", result.Accuracy());
    AddRow("lblDeathsInBattle", result.deaths);
    AddRow("lblFragsInBattle", result.frags);
    AddRow("lblHitsInBattle", result.hits);
    AddRow("lblMileageInBattle", int(result.mileage));
    AddRow("lblShootsInBattle", result.shoots);
    AddRow("lblGivenDemage", result.givenDamage);
}

void AfterBattleStatisticFrame::AddRow(const char* nameKey, int value) {
    if (value <= 0) return;
    const auto row = battleStatisticsFrameRow->Copy(columnWrapper)->Get<BattleStatisticsFrameRow>();
    row->object.name = nameKey;
    row->object.pose.position = {0, -interval * float(rows++), 0};
    row->statFieldName->text = Localizer::GetText(nameKey);
    row->statValue->text = MiscTools::GetCultureSpecificFormatOfNumber(value);
}

void AfterBattleStatisticFrame::CheckIfFrameIsEmpty() {
    lblBattleStatistics->Active(NotEmpty());
    object.Active(NotEmpty());
}
