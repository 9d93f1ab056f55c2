#include "game/hud/panels/BattleQuestUI.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/report/BattleServer.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/Format.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/HttpManager.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(BattleQuestUI, InterfaceModuleBase, questProgress, sprComplete, showQuestProgressOnNextString)

// Looked up each time, because the game server's answers replace it.
static std::optional<Quest>& BattleQuest() {
    return Http::BattleServer::Instance()->quest;
}

// None if the battle has no counter for this quest.
static std::optional<int> CountOf(const Quest& quest) {
    if (quest.type == Quest::Type::Revenge) return 0;  // revenge is either taken or not, so there is no progress
    if (quest.type == Quest::Type::Mileage) return int(BattleController::MyVehicle()->Odometer);
    // This shows the kills since the player's last death. The battle's own counter keeps the longest streak.
    if (quest.type == Quest::Type::MaxKillsInARowPerBattle) return BattleStatisticsManager::KillsInARow();
    return BattleStatisticsManager::CountedForQuest(quest.BattleStatsDictionaryKey);
}

void BattleQuestUI::WhenWoken() {
    InterfaceModuleBase::WhenWoken();
    if (ProfileInfo::IsBattleTutorial()) return;
    Dispatcher::Subscribe(EventId::MainTankAppeared, this, &BattleQuestUI::Init);
    Dispatcher::Subscribe(EventId::OnStatTableChangeVisibility, this, &BattleQuestUI::OnStatTableChangeVisibility);
}

void BattleQuestUI::Init() {
    needToShow = BattleQuest().has_value();
    SetActive(needToShow);
    if (!needToShow) return;
    if (!std::exchange(isItitiated, true)) {
        Dispatcher::Subscribe(EventId::OnLanguageChange, this, &BattleQuestUI::OnQuestUpdated);
        Dispatcher::Subscribe(EventId::BattleQuestUpdated, this, &BattleQuestUI::OnQuestUpdated);
    }
    OnQuestUpdated();
}

void BattleQuestUI::OnStatTableChangeVisibility(bool isShown) {
    SetActive(needToShow && !isShown);
}

void BattleQuestUI::OnQuestUpdated() {
    const auto& quest = BattleQuest();
    if (!quest) return;
    sprComplete->Active(quest->isComplete);
    questProgress->text =
        quest->type == Quest::Type::Revenge
            ? quest->LocalizedDescription()
            : Format("{0}{1}({2}\u00A0/\u00A0{3})", quest->LocalizedDescription(), showQuestProgressOnNextString ? "\n" : " ",
                     std::max(std::min(quest->progress, quest->CompleteCount), 0), quest->CompleteCount);
}

void BattleQuestUI::EachFrame() {
    if (!isItitiated || !BattleController::MyVehicle()) return;
    auto& quest = BattleQuest();
    const std::optional<int> count = quest && !quest->isComplete ? CountOf(*quest) : std::nullopt;
    if (!count) return;

    if (std::exchange(quest->progress, *count) != *count) {
        OnQuestUpdated();
        BattleStatisticsManager::WriteMileage();  // into the counter that CheckQuestComplete reads
    }
    if (!quest->CheckQuestComplete()) return;  // it sets isComplete, so the rest happens only once
    sprComplete->Active(true);
    Dispatcher::Send(EventId::QuestCompleted, EventInfo_I(quest->type));
}
