#include "game/social/vk/VKSdk.h"

#include "engine/platform/NativeBridge.h"
#include "game/social/vk/VkontakteAndroid.h"
#include "game/social/vk/VkontakteEditor.h"

Vkontakte::VkontakteBase& Vkontakte::VKSdk::VkontakteImpl() {
    static std::unique_ptr<VkontakteBase> instance;
    if (!instance && NativeBridge::Current().IsAvailable()) instance = std::make_unique<VkontakteAndroid>();
    if (!instance) instance = std::make_unique<VkontakteEditor>();
    return *instance;
}
