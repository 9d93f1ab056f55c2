#include "game/progress/quests/QuestsUI.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/layout/UniAligner.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/tools/MiscToolsLooks.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/link/profile/QuestsInfo.h"
#include "game/link/texts/ClockTexts.h"
#include "game/options/GameDataClock.h"
#include "game/sound/VoiceEventKey.h"

SCENE_CLASS(QuestsUI, Component, questsParents, questInfo, questReward, checkBoxes, questSilverIcons, questGoldIcons, currentQuestArrow,
            goldReward, timer, arrayToAlign, activeQuestColor, inactiveQuestColor, OnOpenPageButtonClick)

void QuestsUI::WhenWoken() {
    Instance = this;
    Dispatcher::Subscribe(EventId::ProfileInfoLoadedFromServer, this, &QuestsUI::UpdateQuests);
}

void QuestsUI::SetQuestsTimer() {
    if (!Instance) return;
    const auto seconds = static_cast<long long>(ProfileInfo::nextDayServerTime - GameData::CorrectedCurrentTimeStamp());
    Instance->timer->text = Clock::GetTimerString(std::max(seconds, 0LL));
}

void QuestsUI::OnOpenPageButtonClick() {
    GUIPager::SetActivePage("Quests");
    MarkerizeQuestList();
    SetQuestsTimer();
    Dispatcher::Send(EventId::VoiceRequired, EventInfo_I(VoiceEventKey::CurrentQuests));
}

void QuestsUI::MarkerizeQuestList() {
    for (const auto& layout : arrayToAlign)
        if (layout) layout->Align();  // not too early: each aligns itself again when its texts are set later on

    const int rows = int(questsParents.size());
    for (int row = 0; row < rows; ++row) {
        const bool hasQuest = row < std::ssize(QuestsInfo::quests);
        questsParents[row]->Active(hasQuest);
        if (hasQuest) ShowRow(row);
    }
    // The arrow stays at the last row once all quests are done.
    currentQuestArrow->Parent(questsParents.at(std::min(QuestsInfo::CurrentQuestIndex(), rows - 1)));
    currentQuestArrow->pose.position = {};

    goldReward->text = QuestsInfo::CurRewardForThreeQuests().LocalizedValue();
    MiscTools::SetMoneySpecificColorIfCan(goldReward, QuestsInfo::CurRewardForThreeQuests());
}

void QuestsUI::ShowRow(int row) {
    const Quest& quest = QuestsInfo::quests[row];
    const int current = QuestsInfo::CurrentQuestIndex();

    // 1. Only the current quest is highlighted.
    questInfo.at(row)->colour = questReward.at(row)->colour = row == current ? activeQuestColor : inactiveQuestColor;
    for (const auto& sprite : {questSilverIcons.at(row), questGoldIcons.at(row), checkBoxes.at(row)})
        sprite->colour = {1, 1, 1, row == current ? 1 : inactiveQuestColor.a};
    if (const auto plus = checkBoxes[row]->object.Child("plus")) {
        plus->Active(row < current);
        plus->Get<BaseSprite>()->colour.a = inactiveQuestColor.a;
    }

    // 2. What the quest asks for, and what it pays.
    const ProfileInfo::Price reward = quest.CurReward();
    questInfo[row]->text = quest.LocalizedDescription();
    questReward[row]->text = reward.LocalizedValue();
    MiscTools::SetMoneySpecificColorIfCan(questReward[row], reward);
    questGoldIcons[row]->object.Active(reward.currency == ProfileInfo::PriceCurrency::Gold);
    questSilverIcons[row]->object.Active(reward.currency != ProfileInfo::PriceCurrency::Gold);
}
