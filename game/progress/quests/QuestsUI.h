#pragma once

#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

class BaseSprite;
class TextMesh;
struct IAligner;

// The hangar page with the day's quests. Each list has one entry per row, and surplus quests aren't shown.
class QuestsUI : public Component {
public:
    static inline Ref<QuestsUI> Instance;

    std::vector<Ref<SceneObject>> questsParents;
    std::vector<Ref<TextMesh>> questInfo, questReward;
    std::vector<Ref<BaseSprite>> checkBoxes;  // a child "plus" marks a quest as done
    std::vector<Ref<BaseSprite>> questSilverIcons, questGoldIcons;
    Ref<SceneObject> currentQuestArrow;
    Ref<TextMesh> goldReward;  // for completing all quests
    Ref<TextMesh> timer;       // time until the next quests
    std::vector<Ref<IAligner>> arrayToAlign;
    Colour activeQuestColor{1, 0.5137f, 0.1764f, 1}, inactiveQuestColor{1, 1, 1, 0.4f};

    static void SetQuestsTimer();  // called each second
    void OnOpenPageButtonClick();
    void UpdateQuests() { MarkerizeQuestList(); }

    void WhenWoken() override;

private:
    void MarkerizeQuestList();  // fills the rows and marks the current quest
    void ShowRow(int row);
};
