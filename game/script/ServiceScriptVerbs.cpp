#include "game/script/ServiceScriptVerbs.h"

#include "engine/drawing/chip/Image.h"
#include "game/foundation/tools/Format.h"
#include "game/gui/tools/MiscToolsScene.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/texts/Localizer.h"
#include "game/progress/achievements/Achievments.h"
#include "game/services/ads/RewardedVideoController.h"
#include "game/social/networks/SocialSettings.h"

// Each of these functions returns the reason why its line can't be done yet, or an empty text once it is done.
namespace {
using Words = const std::vector<std::string>&;

std::string Watch(Words words) {
    if (words[0] != "delivery" && words[0] != "afterBattle") return "a video is watched for 'delivery' or 'afterBattle'";
    if (!RewardedVideoController::ServiceHasAds()) return "there is no video";
    const auto& videos = RewardedVideoController::Instance;  // exists, because ServiceHasAds has checked it
    words[0] == "delivery" ? videos->BtnDeliveryOnClick() : videos->BtnAfterBattleScreenOnClick();
    return {};
}

std::string ShowOfGameService(Words words) {
    if (words[0] != "achievements" && words[0] != "leaderboard") return "the game service has 'achievements' and 'leaderboard'";
    if (!Achievments::Instance) return "there is no game service";
    words[0] == "achievements" ? Achievments::Instance->ShowMyAchievments() : Achievments::Instance->ShowMyLeaderboard();
    return {};
}

Task<> ShareScreen() {
    co_await EndOfFrame;  // before that, the picture isn't complete
    SocialSettings::GetSocialService().Post(Localizer::GetText("textBattleStatisticPost"), MiscTools::GetScreenshot());
}

std::string UseNetwork(Words words) {
    if (words[0] == "share")
        ShareScreen();
    else if (words[0] == "invite")
        SocialSettings::GetSocialService().InviteFriend();
    else
        return "in a network one can 'share' and 'invite'";
    return {};
}

std::string IsInNetwork(Words words) {
    const std::string platform = ToString(SocialSettings::Platform());
    return platform == words[0] ? "" : "the player's network is " + platform;
}

std::string HasGold(Words words) {
    return TextOf(ProfileInfo::Gold()) == words[0] ? "" : Format("the player has {0} gold", ProfileInfo::Gold());
}
}

InputScript::Verbs ServiceScriptVerbs() {
    constexpr int oneWord = 1;
    return {{"video", {oneWord, Watch}},
            {"gameservice", {oneWord, ShowOfGameService}},
            {"network", {oneWord, UseNetwork}},
            {"expect network", {oneWord, IsInNetwork}},
            {"expect gold", {oneWord, HasGold}}};
}
