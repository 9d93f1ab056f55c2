#pragma once

#include <string>

#include "engine/base/Enum.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/Shared.h"
#include "game/foundation/time/CachedValue.h"

class FontData;
class TextInput;
class TextMesh;

// Keeps the text on its object in the player's language. The default key is the object's name: `lblSettings : Label`.
class LabelLocalizationAgent : public Component {
public:
    INNER_ENUM(Formatting, None, FirstUppercase, AllUppercase, AllLowercase)

    std::string key;
    bool ignoreParameters = false;  // removes placeholders such as "%%0" instead of filling in the parameter
    Formatting formating = Formatting::None;

    const std::string& Key() const { return key.empty() ? object.name : key; }
    void Key(const std::string& newKey);  // also updates the text
    const std::string& Parameter() const { return parameter; }
    void Parameter(const std::string& text);
    void LocalizeLabel();
    virtual std::string GetLocalizedString();

    static std::string DeleteParameters(const std::string& text);

    void WhenWoken() override;
    void WhenDestroyed() override;

    // Spare: nothing calls these.
    Shared<FontData> GetFont() const;
    // Adds an agent to the object at that path, unless it already has one.
    static void LocalizeTranformChild(const Ref<SceneObject>& parent, const std::string& path, const std::string& key = "");

private:
    Ref<TextMesh> textMesh;
    Ref<TextInput> textInput;
    CachedValue<std::string> parameter;
};
