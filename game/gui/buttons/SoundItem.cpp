/*
 * Listens to its item's BeforeClick only while enabled, so that being shown repeatedly doesn't add
 * the handler twice.
 */
#include "game/gui/buttons/SoundItem.h"

#include "engine/data/SceneClass.h"
#include "engine/sound/AudioClip.h"
#include "game/sound/AudioDispatcher.h"

SCENE_CLASS(SoundItem, ItemControl, clickButtonSound, playOncePerActivation)

void SoundItem::WhenEnabled() {
    if (item && clickButtonSound) item->BeforeClick += {this, &SoundItem::PlayClickSound};
}

void SoundItem::WhenDisabled() {
    if (item) item->BeforeClick -= {this, &SoundItem::PlayClickSound};
    isPlayed = false;
}

void SoundItem::PlayClickSound() {
    if (isPlayed) return;
    // Stays false without playOncePerActivation, so each click is heard.
    isPlayed = playOncePerActivation;
    AudioDispatcher::PlayClip(clickButtonSound);
}
