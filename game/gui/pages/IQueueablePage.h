#pragma once

// A page that opens by itself: GUIPager queues it until the player is in the main menu, and notifies it before and after it opens.
struct IQueueablePage {
    virtual ~IQueueablePage() = default;
    virtual void BeforeActivation() = 0;
    virtual void Activated() = 0;
};
