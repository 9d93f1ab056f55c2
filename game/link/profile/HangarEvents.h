#pragma once

#include "game/foundation/events/EventRecord.h"
#include "game/link/catalogue/ModuleType.h"
#include "rules/CatalogueTypes.h"

// The data of the events of hangar and shop.

// From the page `last` to `page`.
struct PageChange {
    std::string last, page;
    EVENT_RECORD(PageChange, EventInfo_U, PageChanged)
};

// What the player has now.
struct Money {
    int gold = 0, silver = 0;
    EVENT_RECORD(Money, EventInfo_II, ProfileMoneyChange)
};

// The module that the player bought is on the vehicle.
struct ReceivedModule {
    int vehicleId = 0;
    ModuleType type{};
    EVENT_RECORD(ReceivedModule, EventInfo_U, ModuleReceived)
};

// ChangeConsumableInventoryState requests this change, and ConsumableInventoryStateChanged reports the result.
struct InventoryChange {
    int consumableId = 0;
    bool isTakenAlong = false;
    int slot = 0;  // InventoryBase::ANY_SLOT: the first free one
    EVENT_RECORD(InventoryChange, EventInfo_U, ChangeConsumableInventoryState, ConsumableInventoryStateChanged)
};

// A discount begins or ends.
struct DiscountChange {
    Bravik::EntityTypes type{};
    int id = 0;
    bool isOn = false;
    EVENT_RECORD(DiscountChange, EventInfo_U, DiscountStateChanged)
};
