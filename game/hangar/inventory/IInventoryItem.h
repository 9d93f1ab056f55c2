#pragma once

// A cell of an inventory panel.
struct IInventoryItem {
    virtual ~IInventoryItem() = default;
    virtual int ContentId() const = 0;  // the consumable's id; -1: empty
    virtual void ContentId(int id) = 0;
    bool IsEmpty() const { return ContentId() < 0; }
};
