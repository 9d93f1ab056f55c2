#include "engine/platform/AdNetwork.h"

Task<bool> AdNetwork::ShowInterstitial() {
    co_await NextFrame;  // as from a real network, the answer never comes within the call
    co_return false;
}
