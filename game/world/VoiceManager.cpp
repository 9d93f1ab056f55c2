/*
 * Accepts voice events but plays nothing, since Play is empty.
 */
#include "game/world/VoiceManager.h"

void VoiceManager::Play(VoiceEventKey, float) {}
