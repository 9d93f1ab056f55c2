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

// The page where a player ties his profile to an e-mail address, and finds it again on another device with the password he is sent.
class GameAccount : public Component {
public:
    Colour header_gameNameColor, header_textColor;
    Ref<ActivatedUpDownButton> btnLogin, btnRegister, btnPassRecovery;
    Ref<TextInput> email, password;
    Ref<TextMesh> lblGameAccountTitle;
    Ref<TweenBase> emailTween, passTween;  // shake a field that is empty; may be missing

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

    bool isAsking = false;  // a second registration would make the first mail's password worthless
};
