#pragma once

#include <string>
#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

class ScrollableArea;
class TextMesh;

// The screen on which the game service's stand-in lists achievements or scores.
class GameServiceScreen : public Component {
public:
    struct Row {
        std::string title, detail;
        bool isEarned = false;
    };

    static void Show(const std::string& titleKey, const std::vector<Row>& rows);

    // The edition's achievements, as a game service's console would list them, and the row with an achievement's texts.
    struct Achievement {
        std::string name, id;
    };
    static std::vector<Achievement> AchievementsOfEdition();
    static Row RowOfAchievement(const std::string& name, bool isEarned);

    Ref<TextMesh> title;
    Ref<ScrollableArea> list;
    Ref<SceneObject> row;  // hidden, to be copied; has Title, Detail, Earned and Locked
    Vec2 rowStep{660, 116};
    int columns = 2;

    void Close();

    void WhenWoken() override;
};
