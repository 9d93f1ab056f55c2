#include "game/hangar/aftermath/AfterBattleIncomeFrame.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/battle/report/BattleServer.h"
#include "game/gui/windows/SceneChange.h"
#include "game/link/analytics/GoogleAnalyticsWrapper.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/QuestsInfo.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/texts/Localizer.h"
#include "game/options/MiscToolsNumbers.h"

SCENE_RECORD(AfterBattleIncomeFrame::RowTemplate, type, template_)
SCENE_CLASS(AfterBattleIncomeFrame, Component, incomeFrameRow, useCustomRowTemplates, customRowTemplates, lblEarnedInBattle, vipBaskground,
            dimmerBackground, columnWrapper, interval, room)
SCENE_CLASS(IncomeFrameRow, Component, sprite, incomeValue, explanation)

void AfterBattleIncomeFrame::Init(bool isVipFrame) {
    CollectIncome(isVipFrame);

    const float fitting = std::min(1.f, room / (interval * float(data.size())));
    Vec3 nextRowLocalPos;
    for (const auto& [type, income] : data) {
        const auto row = (useCustomRowTemplates ? GetCustomRowTemplateByType(type) : incomeFrameRow)->Copy(columnWrapper);
        row->name = ToString(type);
        row->pose.position = nextRowLocalPos;
        row->pose.scale *= fitting;
        rows[type] = row->Get<IncomeFrameRow>();
        rows[type]->Init(income);
        nextRowLocalPos.y -= interval * fitting;
    }

    if (vipBaskground) vipBaskground->Active(isVipFrame);
    dimmerBackground->Active(isVipFrame != Http::BattleServer::Instance()->result.isBattleAsVip);
    lblEarnedInBattle->Active(NotEmpty());
    object.Active(NotEmpty());
    // Reports only the frame for the player's present VIP status to analytics, even if that status was different in the battle.
    if (isVipFrame == ProfileInfo::IsPlayerVIP()) LogIncome();
}

void AfterBattleIncomeFrame::Double() {
    for (const RowType type : {RowType::Experience, RowType::Gold, RowType::Silver}) {
        const auto row = rows.find(type);
        if (row == rows.end()) continue;
        data[type].val *= 2;
        row->second->Init(data[type]);
    }
}

void AfterBattleIncomeFrame::CollectIncome(bool isVipFrame) {
    const Http::BattleResult& result = Http::BattleServer::Instance()->result;
    const auto add = [&](RowType type, int amount, const std::string& spriteName, const char* explanation = "") {
        if (amount > 0) data[type] = {amount, useCustomRowTemplates ? "" : spriteName, explanation};
    };
    add(RowType::Experience, isVipFrame ? result.experienceVIP : result.experienceBase, "Experience");
    add(RowType::Gold, result.gold, "gold");
    add(RowType::Silver, isVipFrame ? result.silverVIP : result.silverBase, "silver");
    add(RowType::Fuel, result.fuel, "fuel");

    // A player who had already completed all quests had no quest in this battle.
    if (result.isAllQuestsCompleted || !result.quest || !result.quest->isComplete) return;
    const ProfileInfo::Price forQuest = result.quest->GetQuestReward(isVipFrame), forAll = QuestsInfo::GetAllQuestsReward(isVipFrame);
    add(RowType::Quest, forQuest.value, forQuest.SpriteName(), "lblFromQuest");
    // A reward for all quests means that this was the last of them. The amount is that for the frame's own players, standard or VIP.
    if (result.questAll.value > 0) add(RowType::AllQuests, forAll.value, forAll.SpriteName(), "lblFrom3Quest");
}

Ref<SceneObject> AfterBattleIncomeFrame::GetCustomRowTemplateByType(RowType type) const {
    const auto found = std::ranges::find(customRowTemplates, type, &RowTemplate::type);
    return found == customRowTemplates.end() ? incomeFrameRow : found->template_;
}

void AfterBattleIncomeFrame::LogIncome() const {
    using namespace GAEvent;
    using ProfileInfo::PriceCurrency;
    // Amounts are logged as ranges such as "1001 to 2000". Experience is about as large as silver, so it uses the same ranges.
    const auto log = [&](RowType type, Category category, Subject what, PriceCurrency ranges) {
        const auto income = data.find(type);
        if (income == data.end()) return;
        CustomEventHitBuilder event;
        event.SetParameter(category).SetValue(ProfileInfo::Level());
        event.AddTo<Label>(what).AddTo<Label>(Converter::ToQuantitySubject(income->second.val, ranges));
        GoogleAnalyticsWrapper::LogEvent(CustomEventHitBuilder(event).AddTo<Action>(Subject::MapName, SceneChange::PreviousScene()));
        GoogleAnalyticsWrapper::LogEvent(event.AddTo<Action>(Subject::VehicleID, ProfileInfo::InstalledVehicle()));
    };
    log(RowType::Silver, Category::SilverEarnedInBattle, Subject::SilverAmount, PriceCurrency::Silver);
    log(RowType::Gold, Category::GoldEarnedInBattle, Subject::GoldAmount, PriceCurrency::Gold);
    log(RowType::Experience, Category::ExperienceEarnedInBattle, Subject::ExperienceAmount, PriceCurrency::Silver);
}

void IncomeFrameRow::Init(const AfterBattleIncomeFrame::Data& data) {
    incomeValue->text = MiscTools::GetCultureSpecificFormatOfNumber(data.val);
    if (!data.spriteName.empty()) sprite->picture = data.spriteName;
    explanation->object.Active(!data.explanation.empty());
    if (!data.explanation.empty()) explanation->text = Localizer::GetText(data.explanation);
}
