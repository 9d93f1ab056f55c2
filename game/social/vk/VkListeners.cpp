/*
 * Turns calls that the native side makes by method name into the callbacks that a listener's
 * creator has set. Each Invoke compares the name, reads its arguments by index and ignores names
 * it doesn't know. A callback left unset is skipped, so a listener may be passed without any.
 */
#include "game/social/vk/VkListeners.h"

#include "engine/device/Log.h"

namespace Vkontakte {
void VKListener::Invoke(const std::string& method, const NativeBridge::Values&) {
    if (method == "onReceiveNewToken" && OnResult) OnResult();
    if (method == "onAccessDenied" && OnAccessDenied) OnAccessDenied();
}

// Every step is logged as an error, even if nothing has failed.
void VKRequestListener::Invoke(const std::string& method, const NativeBridge::Values& arguments) {
    if (method == "onComplete") {
        Log::Error("onComplete listener");
        if (OnComplete) OnComplete();
    } else if (method == "onError" || method == "attemptFailed") {
        Log::Error(method + " listener");
        // Only "onError" has its first argument read as a code. For "attemptFailed" the arguments
        // aren't looked at.
        if (OnCancel) OnCancel(method == "onError" ? NativeBridge::At<int>(arguments, 0) : 0);
    } else if (method == "onProgress") {
        Log::Error("OnProgress listener");
    }
}

void VKShareDialogListener::Invoke(const std::string& method, const NativeBridge::Values& arguments) {
    if (method == "onVkShareComplete" && OnComplete) OnComplete(NativeBridge::At<int>(arguments, 0));
    if (method == "onVkShareCancel" && OnCancel) OnCancel();
}

void VkCheckUserInstallListener::Invoke(const std::string& method, const NativeBridge::Values& arguments) {
    if (method == "onUserState" && OnUserState) OnUserState(NativeBridge::At<bool>(arguments, 0));
}
}
