#include "game/battle/aftermath/LevelProgress.h"

#include <algorithm>
#include <utility>

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/gui/labels/ProgressBar.h"
#include "game/gui/tools/MiscToolsScene.h"
#include "game/gui/tweens/TweenBase.h"
#include "game/hangar/pages/HangarController.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/texts/Localizer.h"

SCENE_CLASS(LevelProgress, Component, lblLevel, lblGained, lblToNextLevel, bar, newLevelObjects, newLevelTween, newLevelSound, delay,
            fillingTime)

static int LevelFor(int experience) {
    return std::clamp(ProfileInfo::LevelForExperience(experience), 1, 50);
}

void LevelProgress::Show(int gained) {
    before = std::max(ProfileInfo::Experience() - gained, 0);
    MiscTools::SetObjectsActivity(newLevelObjects, false);
    shownLevel = LevelFor(before);
    ShowExperience(before);
}

void LevelProgress::FillUp() {
    const int now = ProfileInfo::Experience();
    lblGained->object.Active(now > before);
    lblGained->text = "+" + MiscTools::GetCultureSpecificFormatOfNumber(now - before);
    if (shownExperience < now) Run(Fill(shownExperience, now));
}

// Fast at first, so that the end is watched.
Routine LevelProgress::Fill(int from, int to) {
    co_await Seconds(delay);
    for (float time = 0; time < fillingTime; time += Now::frameTime, co_await NextFrame) {
        const float left = 1 - time / fillingTime;
        ShowExperience(to - static_cast<int>(static_cast<float>(to - from) * left * left));
    }
    ShowExperience(to);
}

void LevelProgress::ShowExperience(int experience) {
    shownExperience = experience;
    const int level = LevelFor(experience);
    const int start = ProfileInfo::ExperienceForLevel(level), end = ProfileInfo::ExperienceForLevel(level + 1);
    lblLevel->text = std::to_string(level);
    bar->Percentage(end > start ? std::clamp(static_cast<float>(experience - start) / static_cast<float>(end - start), 0.f, 1.f) : 1);
    lblToNextLevel->text = Localizer::GetText(
        "lblToNextLevel", {MiscTools::GetCultureSpecificFormatOfNumber(std::max(end - experience, 1)), std::to_string(level + 1)});

    if (level <= std::exchange(shownLevel, level)) return;
    MiscTools::SetObjectsActivity(newLevelObjects, true);
    if (newLevelTween) newLevelTween->Play();
    HangarController::PlaySound(newLevelSound);
}
