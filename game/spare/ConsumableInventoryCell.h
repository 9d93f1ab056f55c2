#pragma once

// Spare.
struct ConsumableInventoryCell {
    int consumableId = 0, amount = 0;
};
