#include "engine/platform/AdNetwork.h"

Task<bool> AdNetwork::ShowInterstitial() {
    co_await NextFrame;  // like a real network, it never answers within the call
    co_return false;
}
