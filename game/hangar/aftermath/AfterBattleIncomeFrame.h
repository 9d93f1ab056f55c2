#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/objects/Component.h"

class BaseSprite;
class IncomeFrameRow;
class TextMesh;

// What the last battle paid. The page has two of these frames, one for standard players and one for VIPs. The one that doesn't
// match the player's status in that battle is dimmed.
class AfterBattleIncomeFrame : public Component {
public:
    INNER_ENUM(RowType, Experience, Gold, Silver, Fuel, Quest, AllQuests)  // in the order of the rows
    struct Data {
        int val = 0;
        std::string spriteName, explanation;  // `explanation` is the key of a text; both may be empty
    };
    struct RowTemplate {
        RowType type = RowType::Experience;
        Ref<SceneObject> template_;
    };

    Ref<SceneObject> incomeFrameRow;     // a template
    bool useCustomRowTemplates = false;  // custom rows bring their own pictures
    std::vector<RowTemplate> customRowTemplates;
    // `vipBaskground` may be missing.
    Ref<SceneObject> lblEarnedInBattle, vipBaskground, dimmerBackground, columnWrapper;
    float interval = 60;  // from row to row
    float room = 360;     // height of all rows together; if there are too many, they shrink

    bool NotEmpty() const { return !data.empty(); }
    void Init(bool isVipFrame);  // called once: each battle ends in a new hangar
    void Double();               // the reward for watching a video: doubles experience, gold and silver, but not fuel or quest rewards

private:
    void CollectIncome(bool isVipFrame);
    Ref<SceneObject> GetCustomRowTemplateByType(RowType type) const;
    void LogIncome() const;

    std::map<RowType, Data> data;
    std::map<RowType, Ref<IncomeFrameRow>> rows;
};

class IncomeFrameRow : public Component {
public:
    Ref<BaseSprite> sprite;
    Ref<TextMesh> incomeValue, explanation;

    void Init(const AfterBattleIncomeFrame::Data& data);
};
