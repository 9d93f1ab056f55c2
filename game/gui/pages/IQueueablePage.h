#pragma once

// For a page that opens by itself: it waits in GUIPager's queue until the player is in the main menu, and hears when it is shown.
struct IQueueablePage {
    virtual ~IQueueablePage() = default;
    virtual void BeforeActivation() = 0;
    virtual void Activated() = 0;
};
