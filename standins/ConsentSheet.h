#pragma once

#include <optional>
#include <string>

#include "engine/base/Enum.h"
#include "engine/objects/Component.h"

class BaseSprite;
class TextMesh;

ENUM(Consent, Accept, Cancel, Fail)  // Fail: the player agrees, and then the service fails

// The dialog in which all stand-ins ask what a phone would: may I buy, log in, post, play this? It covers everything else.
//     const Consent answer = co_await ConsentSheet::Ask({"standInStore", "standInBuy", "Gold", "icoShop"});
class ConsentSheet : public Component {
public:
    struct Question {
        std::string serviceKey, questionKey;  // keys of texts
        std::string subject;                  // shown as it is; may be empty
        std::string icon = "icoInfo";
    };

    static Task<Consent> Ask(Question question);  // one question at a time

    // For playing without a screen, set by the start option --consent: the answer to every question, which is then never shown.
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
