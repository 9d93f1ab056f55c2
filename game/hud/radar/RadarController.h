#pragma once

#include <map>

#include "engine/sprites/BaseSprite.h"
#include "game/battle/course/BattleEvents.h"

class RadarPoint;

// A disc on which every other vehicle is a dot, seen from above the own one: ahead is up. Planes and helicopters aim as far as a share
// of its range.
class RadarController : public Component {
public:
    static inline float MaxPointDistance = 0;  // the disc's radius, in interface units
    static inline float DisplayRatio = 0;      // interface units a metre

    Ref<BaseSprite> sprRadarScreen;
    Ref<RadarPoint> radarPointTemplate;
    float maxVisibleDistance = 600;                                        // metres
    float minVisibleDistance = 0, minHeightDelta = 0, maxHeightDelta = 0;  // spare: nothing goes by them

    // All 0 without a radar.
    static float MaxVisibleDistance() { return instance ? instance->maxVisibleDistance : 0; }
    static float MinVisibleDistance() { return instance ? instance->minVisibleDistance : 0; }
    static float MinHeightDelta() { return instance ? instance->minHeightDelta : 0; }
    static float MaxHeightDelta() { return instance ? instance->maxHeightDelta : 0; }

    Ref<RadarPoint> GetItem(int playerId) const;  // none when he has none

    void WhenWoken() override;

private:
    void OnTankJoinedBattle(int playerId);
    void OnTankLeftTheGame(int playerId);
    void OnTankAvailabilityChanged(const AvailabilityChange& change);
    void OnBattleChatCommand(const ChatCall& call);
    void RemovePoint(int playerId);

    static inline Ref<RadarController> instance;
    std::map<int, Ref<RadarPoint>> radarPoints;  // by player id
};
