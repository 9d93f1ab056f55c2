#pragma once

#include <string>

#include "engine/objects/Component.h"

// Sends the game server what the attribution service knows about this installation, once per device.
class BravikAppsFlyerTrackerCallbacks : public Component {
public:
    static constexpr const char* PREFS_KEY = "AF_CONVERSION_SENT";

    void didReceiveConversionData(const std::string& text) { conversionData = text; }

    void WhenWoken() override;
    void BeforeFirstFrame() override;

private:
    Task<> Report();

    static std::string conversionData;  // received once, maybe while an earlier scene was open
    bool networkTransferInProgress = false;
};
