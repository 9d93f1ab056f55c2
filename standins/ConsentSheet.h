#pragma once

#include <optional>
#include <string>

#include "engine/base/Enum.h"
#include "engine/objects/Component.h"

class BaseSprite;
class TextMesh;

ENUM(Consent, Accept, Cancel, Fail)  // Fail: the player agrees, and then the service fails

// The one question that all stand-ins ask where a phone would: may I buy, log in, post, play this? It lies over everything.
//     const Consent answer = co_await ConsentSheet::Ask({"standInStore", "standInBuy", "Gold", "icoShop"});
class ConsentSheet : public Component {
public:
    struct Question {
        std::string serviceKey, questionKey;  // of texts
        std::string subject;                  // as it stands; may be empty
        std::string icon = "icoInfo";
    };

    static Task<Consent> Ask(Question question);  // questions wait their turn

    // For play without a screen, by the start option --consent: the answer to every question, which is then never shown.
    static inline std::optional<Consent> presetAnswer;

    Ref<TextMesh> service, question, subject;
    Ref<BaseSprite> icon;

    void Accept() { answer = Consent::Accept; }
    void Cancel() { answer = Consent::Cancel; }

    void WhenWoken() override;

private:
    static inline Ref<ConsentSheet> open;
    std::optional<Consent> answer;
};
