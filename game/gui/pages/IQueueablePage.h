#pragma once

// Hears of it when its page is shown from the queue.
struct IQueueablePage {
    virtual ~IQueueablePage() = default;
    virtual void BeforeActivation() = 0;
    virtual void Activated() = 0;
};
