#include "game/world/sound/VoiceManager.h"

void VoiceManager::Play(VoiceEventKey, float) {}
