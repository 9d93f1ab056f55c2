#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"

class LayoutBox;
class TextMesh;
struct IAligner;

// A window about one area's board: the world's, a country's, the clans'. For the world and the clans,
// which have no region to name, it is a line shorter. For friends it keeps its height all the same.
class AreaWindow : public Component {
public:
    static constexpr float HEADER_ROW_HEIGHT = 85;

    Ref<TextMesh> regionLabel;            // none: the region becomes the title's second line
    Ref<LayoutBox> layoutToBeResized;     // may be missing
    std::vector<Ref<IAligner>> aligners;  // rows whose texts change with the area

protected:
    void ShowArea(TextMesh& title, const std::string& areaKey, const std::string& regionName, float headerHeight = HEADER_ROW_HEIGHT);
    void Align();                     // once all texts are set
    Routine Share(std::string text);  // with a picture of the screen

private:
    float shortenedBy = 0;
};
