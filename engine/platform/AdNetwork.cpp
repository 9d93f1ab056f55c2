#include "engine/platform/AdNetwork.h"

Task<bool> AdNetwork::ShowInterstitial() {
    co_await NextFrame;
    co_return false;
}
