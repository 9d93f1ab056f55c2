#pragma once

#include "engine/objects/Component.h"

class TextMesh;

class BattleStatisticsFrameRow : public Component {
public:
    Ref<TextMesh> statFieldName, statValue;
};

// What the player did in the last battle: a row for each figure that isn't 0.
class AfterBattleStatisticFrame : public Component {
public:
    Ref<SceneObject> battleStatisticsFrameRow;  // a template
    Ref<SceneObject> columnWrapper, lblBattleStatistics;
    float interval = 60;  // from row to row

    bool NotEmpty() const { return rows > 0; }
    void FillStatisticFrame();   // called once: each battle ends in a new hangar
    void CheckIfFrameIsEmpty();  // and hides it if it is

private:
    void AddRow(const char* nameKey, int value);

    int rows = 0;
};
