#pragma once

#include <deque>
#include <functional>
#include <mutex>

#include "engine/objects/Component.h"

// Brings what a network's kit reports on a thread of its own to the main thread.
class CallbackProcessor : public Component {
public:
    static void QueueCallback(std::function<void()> callback);  // from any thread; it runs in the next frame

    void EachFrame() override;

private:
    // The queue is the class's, since other threads can't safely follow a reference to a component.
    static std::mutex m_queueLock;
    static std::deque<std::function<void()>> m_queuedCallbacks;

    std::deque<std::function<void()>> m_executingCallbacks;
};
