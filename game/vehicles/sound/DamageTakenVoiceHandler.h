#pragma once

namespace Audio::VoiceEventHandlers {
struct IVoiceHandler {
    virtual ~IVoiceHandler() = default;
    virtual void HandleEvent() = 0;

    // Spare: nothing calls these.
    virtual void StartHandling() = 0;
    virtual void StopHandling() = 0;
};

// Makes the voice complain about hits on the player's vehicle, but not about each one. Only Drovane's tanks use it.
// Hits of flying shells have the same line, but get it from the event ShellHit.
class DamageTakenVoiceHandler : public IVoiceHandler {
public:
    static constexpr int COOLDOWN_MS_DELAY = 10000;

    void HandleEvent() override;

    // Spare: nothing calls these.
    void StartHandling() override;
    void StopHandling() override;

private:
    double availableFrom = 0;  // in real time
};
}
