#include "standins/GameServiceScreen.h"

#include "engine/content/Resources.h"
#include "engine/data/SceneClass.h"
#include "engine/device/Device.h"
#include "engine/input/BackKey.h"
#include "engine/objects/Scenes.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ScrollableArea.h"
#include "standins/StandIns.h"

SCENE_CLASS(GameServiceScreen, Component, title, list, row, rowStep, columns, Close)

void GameServiceScreen::WhenWoken() {
    BackKey::Claim({this, &GameServiceScreen::Close});
}

void GameServiceScreen::Show(const std::string& titleKey, const std::vector<Row>& rows) {
    if (const auto earlier = Scenes::FindFirst<GameServiceScreen>()) earlier->Close();
    const auto object = StandIns::Open("GameServiceScreen");
    if (!object) return;
    const auto screen = object->Get<GameServiceScreen>();
    screen->title->text = StandIns::Text(titleKey);

    const int count = int(rows.size()), columns = screen->columns;
    for (int i = 0; i < count; ++i) {
        const auto cell = screen->row->Copy(screen->row->Parent());
        cell->Position(screen->row->Position() + Vec3{screen->rowStep.x * float(i % columns), -screen->rowStep.y * float(i / columns), 0});
        cell->Child("Title")->Get<TextMesh>()->text = rows[i].title;
        cell->Child("Detail")->Get<TextMesh>()->text = rows[i].detail;
        cell->Child("Earned")->Active(rows[i].isEarned);
        cell->Child("Locked")->Active(!rows[i].isEarned);
        cell->Active(true);
    }
    screen->list->ContentLength(screen->rowStep.y * float((count + columns - 1) / columns));
}

void GameServiceScreen::Close() {
    object.Destroy();
}

std::vector<GameServiceScreen::Achievement> GameServiceScreen::AchievementsOfEdition() {
    std::vector<Achievement> achievements;
    constexpr bool throws = true, hasComments = true;
    const std::string text = Resources::Read("Common/AchievementsIds", "json").value_or("{}");
    const auto table = StandIns::Json::parse(text, nullptr, throws, hasComments);
    if (!table.contains(Device::ProductName())) return achievements;
    // Each achievement has an id for every kind of service. This service uses the first.
    for (const auto& [name, ids] : table[Device::ProductName()].items())
        if (name != "leaderboard" && ids.at(0) != "") achievements.push_back({name, ids.at(0)});
    return achievements;
}

GameServiceScreen::Row GameServiceScreen::RowOfAchievement(const std::string& name, bool isEarned) {
    constexpr std::string_view levels = "ReachedLevel";  // all levels share one pair of texts
    const bool isLevel = name.starts_with(levels);
    const std::string key = "achievement" + (isLevel ? std::string(levels) : name);
    const std::vector<std::string> level = {isLevel ? name.substr(levels.size()) : ""};
    return {StandIns::Text(key, level), StandIns::Text(key + "Goal", level), isEarned};
}
