#pragma once

// A consumable that a player has just used; his nameplate shows it for a moment.
struct UsedConsumableData {
    int netPlayerId = 0;
    int consumableId = 0;
    float showingTime = 0;  // when he used it, in real time

    bool IsLive() const;
};
