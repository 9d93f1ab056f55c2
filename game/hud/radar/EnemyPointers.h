#pragma once

#include <map>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "game/foundation/tools/OrderedLinkedList.h"

class EnemyPointer;
class VehicleController;

// Shows arrows towards those of the nearest enemies that are out of view, the farther the fainter. It stands in the screen's middle.
class EnemyPointers : public Component {
public:
    static constexpr int ENEMIES_IN_VIEW = 5;   // only so many of the nearest can have an arrow
    static constexpr float ALPHA_RATIO = 0.1f;  // each further arrow is so much fainter

    Ref<EnemyPointer> pointerPrefab;
    Vec2 fieldSize;  // half axes of the ellipse on which the arrows stand

    void WhenWoken() override;
    void EachFrame() override { SelectEnemies(); }

private:
    struct EnemyInfo {
        Ref<EnemyPointer> pointer;
        float SqrDistance;  // from the own vehicle

        bool operator<(const EnemyInfo& other) const { return SqrDistance < other.SqrDistance; }
    };

    void SelectEnemies();
    void Arrange();

    void OnTankJoinedBattle(int playerId);
    void OnTankLeftTheGame(int playerId);

    MiscTools::OrderedLinkedList<EnemyInfo> orderedEnemies;
    std::map<int, Ref<EnemyPointer>> pointers;  // by player id
    std::vector<Ref<EnemyPointer>> shown;       // from left to right
};
