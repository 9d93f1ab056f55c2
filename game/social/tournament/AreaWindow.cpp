#include "game/social/tournament/AreaWindow.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/chip/Image.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/LayoutBox.h"
#include "game/foundation/tools/Format.h"
#include "game/gui/layout/UniAligner.h"
#include "game/gui/tools/MiscToolsScene.h"
#include "game/link/texts/Localizer.h"
#include "game/social/networks/SocialSettings.h"

SCENE_CLASS(AreaWindow, Component, regionLabel, layoutToBeResized, aligners)

void AreaWindow::ShowArea(TextMesh& title, const std::string& areaKey, const std::string& regionName, float headerHeight) {
    // Leaderboards write "world", weekly awards "World". Only leaderboards have the area "friends".
    const bool isFriends = areaKey == "friends", isGlobal = Lowered(areaKey) == "world" || Lowered(areaKey) == "clans";
    const bool hasRegion = !isFriends && !isGlobal;

    const std::string nameKey = "WeeklyAwardArea" + Uppered(areaKey.substr(0, 1)) + areaKey.substr(1);
    std::string text =
        isFriends ? Localizer::GetText("lblStatsFriends") : Localizer::GetText("lblWeeklyAwardArea", {Localizer::GetText(nameKey)});
    if (regionLabel)
        regionLabel->text = hasRegion ? regionName : "";
    else if (hasRegion)
        text += "\n" + regionName;
    title.text = text;

    // The window stays centred, so its upper edge moves down by half of the lost height.
    if (!layoutToBeResized) return;
    const float loss = (isGlobal ? headerHeight : 0) - shortenedBy;
    shortenedBy += loss;
    layoutToBeResized->Reshape(/*moveMin=*/{}, /*moveMax=*/{0, -loss, 0});
    layoutToBeResized->object.pose.position.y += loss / 2;
}

void AreaWindow::Align() {
    for (const auto& aligner : aligners)
        if (aligner) aligner->Align();
}

Routine AreaWindow::Share(std::string text) {
    co_await EndOfFrame;  // only then is the picture complete
    SocialSettings::GetSocialService().Post(text, MiscTools::GetScreenshot());
}
