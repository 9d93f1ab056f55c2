#pragma once

// A cell of an inventory panel.
struct IInventoryItem {
    virtual ~IInventoryItem() = default;
    virtual int ContentId() = 0;  // of a consumable; -1: none
    virtual void ContentId(int id) = 0;
    bool IsEmpty() { return ContentId() < 0; }
};
