#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"

class LayoutBox;
class TextMesh;
struct IAligner;

// A window about the leaderboard of one area. For the world and the clans it is a line shorter, because they have no region to name. For
// friends, who have none either, it keeps its height.
class AreaWindow : public Component {
public:
    static constexpr float HEADER_ROW_HEIGHT = 85;  // of the line that names the region, in interface units

    Ref<TextMesh> regionLabel;            // if missing, the region becomes the title's second line
    Ref<LayoutBox> layoutToBeResized;     // may be missing
    std::vector<Ref<IAligner>> aligners;  // rows whose texts change with the area

protected:
    void ShowArea(TextMesh& title, const std::string& areaKey, const std::string& regionName, float headerHeight = HEADER_ROW_HEIGHT);
    void Align();                     // call it once all texts are set
    Routine Share(std::string text);  // with a screenshot

private:
    float shortenedBy = 0;
};
