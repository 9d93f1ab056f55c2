#include "game/services/ServiceScriptVerbs.h"

#include "game/foundation/tools/Format.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/progress/achievements/Achievments.h"
#include "game/services/ads/RewardedVideoController.h"

namespace {
using Words = const std::vector<std::string>&;

std::string Watch(Words words) {
    if (words[0] != "delivery" && words[0] != "afterBattle") return "a video is watched for 'delivery' or 'afterBattle'";
    if (!RewardedVideoController::ServiceHasAds()) return "there is no video";
    const auto& videos = RewardedVideoController::Instance;
    words[0] == "delivery" ? videos->BtnDeliveryOnClick() : videos->BtnAfterBattleScreenOnClick();
    return {};
}

std::string ShowOfGameService(Words words) {
    if (words[0] != "achievements" && words[0] != "leaderboard") return "the game service has 'achievements' and 'leaderboard'";
    if (!Achievments::Instance) return "there is no game service";
    words[0] == "achievements" ? Achievments::Instance->ShowMyAchievments() : Achievments::Instance->ShowMyLeaderboard();
    return {};
}

std::string HasGold(Words words) {
    return TextOf(ProfileInfo::Gold()) == words[0] ? "" : Format("the player has {0} gold", ProfileInfo::Gold());
}
}

InputScript::Verbs ServiceScriptVerbs() {
    return {{"video", {1, Watch}}, {"gameservice", {1, ShowOfGameService}}, {"expect gold", {1, HasGold}}};
}
