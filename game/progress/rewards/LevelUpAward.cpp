#include "game/progress/rewards/LevelUpAward.h"

#include "engine/data/SceneClass.h"
#include "engine/objects/Now.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/windows/TellPlayer.h"
#include "game/link/analytics/GoogleAnalyticsWrapper.h"
#include "game/link/networks/SocialLogin.h"
#include "game/link/profile/HangarVisit.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"
#include "game/link/texts/LabelLocalizationAgent.h"
#include "game/link/texts/Localizer.h"
#include "game/options/Edition.h"
#include "game/options/GameData.h"
#include "game/options/MiscToolsNumbers.h"
#include "game/progress/rewards/GameDataRewards.h"
#include "game/sound/AudioDispatcher.h"

SCENE_CLASS(LevelUpAward, Component, sprCurrency, sprFuel, levelUpAwardValue, lblHeader, badge, lblLevel, newLevelSound, okBtn, lblOk,
            OnButtonClick)

static constexpr float countingTime = 0.6f;  // seconds

static bool IsLevelDue() {
    return ProfileInfo::lastLevelUpAward < ProfileInfo::Level();
}

// Logs the player's current level, which may be higher than the one whose award is shown.
static void LogLevelUp() {
    using namespace GAEvent;
    CustomEventHitBuilder event;
    event.SetParameter(Category::LevelUp).AddTo<Action>(Subject::PlayerLevel, ProfileInfo::Level());
    for (const auto& [subject, value] :
         {std::pair(Subject::VehicleID, ProfileInfo::currentVehicle), std::pair(Subject::GoldAmount, ProfileInfo::Gold()),
          std::pair(Subject::SilverAmount, ProfileInfo::Silver())})
        GoogleAnalyticsWrapper::LogEvent(CustomEventHitBuilder(event).AddTo<Label>(subject, value));
}

void LevelUpAward::WhenWoken() {
    // While the player is in the hangar, a rewarded video or a quest may bring a new level, and a new day may bring the kit's gold.
    Dispatcher::Subscribe({EventId::AfterHangarInit, EventId::ProfileInfoLoadedFromServer}, this, &LevelUpAward::EnqueueWhatIsDue);
}

void LevelUpAward::EnqueueWhatIsDue() {
    if ((IsLevelDue() || IsGoldKitDue()) && GUIPager::ActivePageName() != PAGE && !GUIPager::QueueContainsPage(PAGE))
        GUIPager::EnqueuePage(PAGE, {.AddToHistory = false});
}

bool LevelUpAward::IsGoldKitDue() const {
    return !ProfileInfo::goldKitAwardIsObtained && !hasGoldKitFailed;  // without a kit, it counts as obtained
}

void LevelUpAward::CheckForLevelUpPopup() {
    if (GUIPager::ActivePageName() != PAGE) return EnqueueWhatIsDue();  // the player has left the page meanwhile
    IsLevelDue() || IsGoldKitDue() ? BeforeActivation() : GUIPager::ToMainMenu();
}

void LevelUpAward::BeforeActivation() {
    if (IsGoldKitDue()) return Setup(Award::GoldKit);
    if (!IsLevelDue()) return;

    const int level = ProfileInfo::lastLevelUpAward + 1;
    silverAward = level * GameData::levelUpAwardCoefficientSilver;
    goldAward = int(std::ceil(GameData::levelUpAwardCoefficientGold * float(level)));
    Setup(Award::Gold);
    ShowLevel(level);
    if (SocialLogin::IsWebPlatform()) SocialLogin::GetSocialService().PostNewLevelToWall();
    LogLevelUp();
}

void LevelUpAward::ShowLevel(int level) {
    if (lblLevel) lblLevel->text = std::to_string(level);
    AudioDispatcher::PlayClip(newLevelSound);
}

// All three gifts of a level are credited together, on the last tap.
static const char* ButtonKey(LevelUpAward::Award award) {
    if (award == LevelUpAward::Award::GoldKit) return "lblTakeGift";
    return award == LevelUpAward::Award::Fuel ? "lblTakeAllGifts" : "lblNextGift";
}

void LevelUpAward::Setup(Award award) {
    currentAward = award;
    if (badge) badge->Active(award != Award::GoldKit);
    lblHeader->object.Get<LabelLocalizationAgent>()->Key(award == Award::GoldKit ? "lblGoldKitAwardHeader" : "lblLevelUp");
    lblOk->object.Get<LabelLocalizationAgent>()->Key(ButtonKey(award));
    sprFuel->object.Active(award == Award::Fuel);
    sprCurrency->object.Active(award != Award::Fuel);
    counting = award == Award::Fuel ? 0 : countingTime;
    levelUpAwardValue->text = award == Award::Fuel ? Localizer::GetText("lblFullTank") : "0";

    sprCurrency->picture = Format(Edition::Current().pictures.levelAward, award == Award::Silver ? "silver" : "gold");
    amount = award == Award::GoldKit ? ProfileInfo::goldKitAwardVal : award == Award::Gold ? goldAward : silverAward;
}

void LevelUpAward::EachFrame() {
    if (counting <= 0) return;
    counting = std::max(counting - Now::frameTime, 0.f);
    levelUpAwardValue->text = MiscTools::GetCultureSpecificFormatOfNumber(std::llround(amount * (1.0 - counting / countingTime)));
}

void LevelUpAward::OnButtonClick() {
    if (isSaving) return;
    switch (currentAward) {
        case Award::Gold:
            return Setup(Award::Silver);
        case Award::Silver:
            return Setup(Award::Fuel);
        case Award::Fuel:
            RequestAwardFromServer();
            return;
        case Award::GoldKit:
            RequestAwardForGoldKitFromServer();
            return;
    }
}

// The answer raises `lastLevelUpAward`. After a failure the screen stays, and the player can tap again.
Task<> LevelUpAward::RequestAwardFromServer() {
    if (co_await Claim("/player/getLevelUpAward")) CheckForLevelUpPopup();
}

Task<> LevelUpAward::RequestAwardForGoldKitFromServer() {
    const bool isPaid = co_await Claim("/player/getNewbieGoldKitReward");
    if (!Alive()) co_return;
    if (isPaid) ProfileInfo::goldKitAwardIsObtained = true;
    hasGoldKitFailed = !isPaid;
    CheckForLevelUpPopup();
}

// Also false if the hangar is gone when the answer arrives.
Task<bool> LevelUpAward::Claim(std::string path) {
    isSaving = true;
    okBtn->object.Get<ActivatedUpDownButton>()->Activated(false);
    const auto answer = co_await Http::Manager::Send(Http::Manager::CreateRequest(path));
    if (!Alive()) co_return false;
    isSaving = false;
    okBtn->object.Get<ActivatedUpDownButton>()->Activated(true);
    answer->HaveErrors ? TellFailure(*answer) : AudioDispatcher::PlayClip(HangarVisit::current->buyingSound);
    co_return !answer->HaveErrors;
}
