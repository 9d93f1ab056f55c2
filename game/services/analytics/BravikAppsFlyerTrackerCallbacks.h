#pragma once

#include <string>

#include "engine/objects/Component.h"

// Passes on to the game server what the attribution service knows of this installation, once a device.
class BravikAppsFlyerTrackerCallbacks : public Component {
public:
    static constexpr const char* PREFS_KEY = "AF_CONVERSION_SENT";

    void didReceiveConversionData(const std::string& text) { conversionData = text; }

    void WhenWoken() override;
    void BeforeFirstFrame() override;

private:
    Task<> Report();

    static std::string conversionData;  // told once, maybe while an earlier scene was open
    bool networkTransferInProgress = false;
};
