#include "game/vehicles/sound/DamageTakenVoiceHandler.h"

#include <cmath>

#include "engine/objects/Now.h"
#include "game/foundation/events/Dispatcher.h"

using Audio::VoiceEventHandlers::DamageTakenVoiceHandler;

void DamageTakenVoiceHandler::HandleEvent() {
    if (Now::realTime < availableFrom) return;
    availableFrom = Now::realTime + COOLDOWN_MS_DELAY / 1000.0;
    Dispatcher::Send(EventId::TankTakeDamageNeedVoice);
}

void DamageTakenVoiceHandler::StartHandling() {
    availableFrom = 0;
}

void DamageTakenVoiceHandler::StopHandling() {
    availableFrom = INFINITY;
}
