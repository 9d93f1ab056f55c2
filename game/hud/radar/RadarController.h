#pragma once

#include <map>

#include "engine/sprites/BaseSprite.h"
#include "game/battle/course/BattleEvents.h"

class RadarPoint;

// A disc that shows every other vehicle as a dot, seen from above the player's vehicle, with straight ahead at the top. The range at which
// planes and helicopters aim is a fraction of its range.
class RadarController : public Component {
public:
    static inline float MaxPointDistance = 0;  // the disc's radius, in interface units
    static inline float DisplayRatio = 0;      // interface units per metre

    Ref<BaseSprite> sprRadarScreen;
    Ref<RadarPoint> radarPointTemplate;
    float maxVisibleDistance = 600;                                        // metres
    float minVisibleDistance = 0, minHeightDelta = 0, maxHeightDelta = 0;  // spare: nothing uses them

    Ref<RadarPoint> GetItem(int playerId) const;  // null if the player has none

    void WhenWoken() override;

    // Spare: nothing calls these. All are 0 without a radar.
    static float MaxVisibleDistance() { return instance ? instance->maxVisibleDistance : 0; }
    static float MinVisibleDistance() { return instance ? instance->minVisibleDistance : 0; }
    static float MinHeightDelta() { return instance ? instance->minHeightDelta : 0; }
    static float MaxHeightDelta() { return instance ? instance->maxHeightDelta : 0; }

private:
    void OnTankJoinedBattle(int playerId);
    void OnTankLeftTheGame(int playerId);
    void OnTankAvailabilityChanged(const AvailabilityChange& change);
    void OnBattleChatCommand(const ChatCall& call);
    void RemovePoint(int playerId);

    static inline Ref<RadarController> instance;
    std::map<int, Ref<RadarPoint>> radarPoints;  // by player id
};
