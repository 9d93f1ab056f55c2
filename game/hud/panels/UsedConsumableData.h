#pragma once

// A consumable that a player has just used. The player's nameplate shows it for a moment.
struct UsedConsumableData {
    int netPlayerId = 0;
    int consumableId = 0;
    float showingTime = 0;  // when it was used, in real time

    bool IsLive() const;
};
