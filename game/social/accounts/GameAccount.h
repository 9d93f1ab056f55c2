#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

class ActivatedUpDownButton;
class TextInput;
class TextMesh;
class TweenBase;
namespace Http {
class Response;
}

// The page where players link their profile to an e-mail address. With the password sent there they can load it on another device.
class GameAccount : public Component {
public:
    Colour header_gameNameColor, header_textColor;
    Ref<ActivatedUpDownButton> btnLogin, btnRegister, btnPassRecovery;
    Ref<TextInput> email, password;
    Ref<TextMesh> lblGameAccountTitle;
    Ref<TweenBase> emailTween, passTween;  // shake empty fields; may be missing

    void OnLoginClick();
    void OnRegisterClick();
    void OnPassRecoveryClick();
    void Close();

    void WhenWoken() override;

private:
    void OnWindowOpen();
    void OnLanguageChange();
    void OnLoginAnswer(bool success, const Http::Response& response);
    void OnRegisterAnswer(bool success, const Http::Response& response);

    bool isAsking = false;  // a second registration would invalidate the password in the first mail
};
