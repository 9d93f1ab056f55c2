#pragma once

#include <map>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "game/foundation/tools/OrderedLinkedList.h"

class EnemyPointer;
class VehicleController;

// Points arrows at those of the nearest enemies that are out of view; distant ones are fainter. Sits in the middle of the screen.
class EnemyPointers : public Component {
public:
    static constexpr int ENEMIES_IN_VIEW = 5;   // only this many of the nearest enemies can have an arrow
    static constexpr float ALPHA_RATIO = 0.1f;  // each further arrow is fainter by this much

    Ref<EnemyPointer> pointerPrefab;
    Vec2 fieldSize;  // half axes of the ellipse that the arrows are on

    void WhenWoken() override;
    void EachFrame() override { SelectEnemies(); }

private:
    struct EnemyInfo {
        Ref<EnemyPointer> pointer;
        float SqrDistance;  // from the player's vehicle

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
