#include "game/social/networks/CallbackProcessor.h"

#include <algorithm>
#include <iterator>

std::mutex CallbackProcessor::m_queueLock;
std::deque<std::function<void()>> CallbackProcessor::m_queuedCallbacks;

void CallbackProcessor::QueueCallback(std::function<void()> callback) {
    const std::lock_guard lock(m_queueLock);
    m_queuedCallbacks.push_back(std::move(callback));
}

void CallbackProcessor::EachFrame() {
    {
        const std::lock_guard lock(m_queueLock);
        std::ranges::move(m_queuedCallbacks, std::back_inserter(m_executingCallbacks));
        m_queuedCallbacks.clear();
    }
    // Each callback is removed before it runs. If one throws, the rest follow in the next frame.
    while (!m_executingCallbacks.empty()) {
        const auto callback = std::move(m_executingCallbacks.front());
        m_executingCallbacks.pop_front();
        callback();
    }
}
