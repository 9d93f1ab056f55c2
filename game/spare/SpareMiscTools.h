#pragma once

#include <algorithm>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Pose.h"
#include "engine/math/Rect.h"
#include "engine/objects/SceneObject.h"
#include "game/foundation/time/DateTime.h"

class BaseSprite;
class TextMesh;
class Texture;
struct IActivated;
namespace ProfileInfo {
struct Price;
}

// Spare: further tools of the kinds that game/foundation/tools/MiscTools.h lists.
namespace MiscTools {
inline float InvertSign(float value) {
    return -value;
}
template <class Pointer>
std::string CheckIfNull(const Pointer& obj, const std::string& name) {  // for debugging
    return name + (obj ? " is NOT NULL" : " is NULL");
}
inline bool IsDeviceAppleIphone() {
    return false;
}
template <class Predicate>
int FindFirstInString(std::string_view str, const Predicate& predicate) {  // -1 if there is none
    const auto found = std::find_if(str.begin(), str.end(), predicate);
    return found == str.end() ? -1 : int(found - str.begin());
}
bool Try(float probability);

// Stamps count seconds from 1971.
double ConvertToUnixTimestamp(DateTime date);  // whole seconds, rounded down
DateTime ConvertFromUnixTimestamp(double timestamp);
DateTime TimestampToDate(double timestamp, bool toUTC = false);  // otherwise in the device's time zone

void SetActiveActivatedObjectsCollection(const std::vector<Ref<IActivated>>& objects, bool active);
unsigned GetLayerMask(const std::vector<std::string>& layerNames);
unsigned ExcludeLayersFromMask(unsigned layerMask, const std::vector<std::string>& layersToExclude);
void ShowMaskLayers(const std::string& maskName, unsigned mask);  // writes them to the log
std::string GetSceneObjectPath(const Ref<SceneObject>& obj);      // "/Root/Panel/Button"
Ref<SceneObject> GetTopParentTransform(const Ref<SceneObject>& tr);
Box SumBounds(const Box& first, const Box& second);
Rect GetScreenRectOfSprite(const Ref<BaseSprite>& sprite);

// The same as SetMoneySpecificColorIfCan.
void SetMoneySpecificColorForLabelIfCan(const Ref<TextMesh>& lbl, const std::optional<ProfileInfo::Price>& price, float customAlpha = -1);
bool isErrorImage(const Texture& tex);  // the result of a download that wasn't a picture
}
