#pragma once

#include "engine/objects/Component.h"

class TextInput;
namespace Http {
class Response;
}

// The page for writing to the developers. It stays open and keeps its texts, whether or not sending them succeeds.
class FeedbackForm : public Component {
public:
    static constexpr int MAX_MESSAGE_LENGTH = 300, MAX_EMAIL_LENGTH = 320;  // in UTF-16 code units
    static inline Ref<FeedbackForm> Instance;

    Ref<TextInput> emailTextInput, messageTextInput;

    void Show();
    void Close();
    void Report();

    void WhenWoken() override { Instance = this; }
    void BeforeFirstFrame() override;

private:
    void LimitLengths();
    void OnSent();
    void OnNotSent(const Http::Response& answer);
};
