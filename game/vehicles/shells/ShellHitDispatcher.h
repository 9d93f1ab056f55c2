#pragma once

#include <map>
#include <tuple>

#include "engine/math/Vec.h"
#include "engine/net/RealtimeClient.h"
#include "engine/objects/Component.h"
#include "game/vehicles/weapons/GunShellInfo.h"

// Adds up the hits of this device's shells and sends them a few times a second, so that a burst costs one message. Also receives all hits.
class ShellHitDispatcher : public Component {
public:
    static inline Ref<ShellHitDispatcher> instance;

    static void AccumulateDamage(int victimId, int attackerId, int damage, Vec3 localPosition, GunShellInfo::ShellType shellType);
    void SyncShellHits();

    void WhenWoken() override;
    void BeforeFirstFrame() override;
    void WhenDestroyed() override;

private:
    void HitTold(int event, int victimId, int damage, int attackerId, int shellType, int hits, Vec3 point, CallInfo call);

    struct ShellHitInfo {
        int Damage = 0, Hits = 0;
        Vec3 LastHitPosition;  // in the victim's local space
    };
    static std::map<std::tuple<int, int, GunShellInfo::ShellType>, ShellHitInfo> shellHits;  // by attacker, victim and kind
};
