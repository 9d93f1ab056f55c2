#pragma once

#include <functional>

#include "engine/platform/NativeBridge.h"

// The native side answers through these on its own threads, so their callbacks must not touch the scene, not even a Ref.
namespace Vkontakte {
struct VKListener : NativeBridge::Proxy {
    VKListener() : Proxy("ru.bravik.vk.sdk.IListener") {}
    void Invoke(const std::string& method, const NativeBridge::Values& arguments) override;

    std::function<void()> OnResult, OnAccessDenied;
};

struct VKRequestListener : NativeBridge::Proxy {
    VKRequestListener() : Proxy("ru.bravik.vk.sdk.IRequestListener") {}
    void Invoke(const std::string& method, const NativeBridge::Values& arguments) override;

    std::function<void()> OnComplete;
    std::function<void(int code)> OnCancel;  // the request failed; the code is 0 if there was none
};

struct VKShareDialogListener : NativeBridge::Proxy {
    VKShareDialogListener() : Proxy("ru.bravik.vk.kit.IShareDialogListener") {}
    void Invoke(const std::string& method, const NativeBridge::Values& arguments) override;

    std::function<void(int postId)> OnComplete;
    std::function<void()> OnCancel;
};

// Spare: nothing creates it.
struct VkCheckUserInstallListener : NativeBridge::Proxy {
    explicit VkCheckUserInstallListener(std::function<void(bool)> callback)
        : Proxy("ru.bravik.vk.sdk.IVkCheckUserInstallListener"), OnUserState(std::move(callback)) {}
    void Invoke(const std::string& method, const NativeBridge::Values& arguments) override;

    std::function<void(bool isVkUser)> OnUserState;
};
}
