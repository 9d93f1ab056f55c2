#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/foundation/tools/Json.h"

namespace ProfileInfo {
struct Price;
}

// Reads JSON by paths such as "location/country_code" or "list/0". A value that is missing, or can't be converted to the type, gives the
// default, but null gives 0, false or an empty text. Nothing throws.
class JsonPrefs {
public:
    JsonPrefs() = default;
    explicit JsonPrefs(std::string_view json);  // invalid text is logged, and then every read gives its default
    explicit JsonPrefs(const char* json) : JsonPrefs(std::string_view(json)) {}
    explicit JsonPrefs(const std::string& json) : JsonPrefs(std::string_view(json)) {}
    explicit JsonPrefs(const Json& data);  // only refers to the node, which must outlive the reader
    explicit JsonPrefs(Json&& data);       // owns the node

    bool Contains(const std::string& key) const;  // also true for null
    const Json* Value(const std::string& key, const Json* defaultValue = nullptr) const;
    std::string ValueString(const std::string& key, const std::string& defaultValue = {}) const;
    int ValueInt(const std::string& key, int defaultValue = 0) const;
    long long ValueLong(const std::string& key, long long defaultValue = 0) const;
    float ValueFloat(const std::string& key, float defaultValue = 0) const;
    double ValueDouble(const std::string& key, double defaultValue = 0) const;  // also takes "1,25"
    bool ValueBool(const std::string& key, bool defaultValue = false) const;
    const Json& ValueObjectList(const std::string& key) const;  // an empty one if there is none
    const Json* ValueObjectList(const std::string& key, const Json* defaultValue) const;
    const Json& ValueObjectDict(const std::string& key) const;
    const Json* ValueObjectDict(const std::string& key, const Json* defaultValue) const;
    std::optional<ProfileInfo::Price> ValuePrice(const std::string& key) const;  // {"currency": "Gold", "value": 5}

    // Read into a variable, which keeps its value if the key is missing or can't be converted.
    void Read(const std::string& key, int& to) const { to = ValueInt(key, to); }
    void Read(const std::string& key, long long& to) const { to = ValueLong(key, to); }
    void Read(const std::string& key, float& to) const { to = ValueFloat(key, to); }
    void Read(const std::string& key, double& to) const { to = ValueDouble(key, to); }
    void Read(const std::string& key, bool& to) const { to = ValueBool(key, to); }
    void Read(const std::string& key, std::string& to) const { to = ValueString(key, to); }

    // Until EndGroup, keys are relative to this path. EndGroup goes up by one step of it.
    void BeginGroup(const std::string& prefix);
    void EndGroup();
    std::string Group() const { return prefix.empty() ? "" : prefix.back(); }

    const Json* GetDataAsDictionary() const;  // the whole tree; null if it isn't an object
    std::string ToString() const;

    // Spare: nothing calls these.
    std::vector<std::string> ChildKeys() const { return Children(false); }   // of plain values in this group
    std::vector<std::string> ChildGroups() const { return Children(true); }  // of objects and lists

private:
    const Json* Find(const std::string& key) const;

    std::shared_ptr<const Json> data;
    const Json* root = nullptr;  // where reading starts; null if the group doesn't exist
    std::vector<std::string> prefix;

    // Spare: nothing calls these.
    std::vector<std::string> Children(bool containers) const;
};
