#pragma once

#include <deque>
#include <functional>
#include <mutex>

#include "engine/objects/Component.h"

// Passes what a network's kit reports on its own threads to the main thread.
class CallbackProcessor : public Component {
public:
    static void QueueCallback(std::function<void()> callback);  // call it from any thread; the callback runs in the next frame

    void EachFrame() override;

private:
    // The queue is static, because other threads can't safely use a reference to a component.
    static std::mutex m_queueLock;
    static std::deque<std::function<void()>> m_queuedCallbacks;

    std::deque<std::function<void()>> m_executingCallbacks;
};
