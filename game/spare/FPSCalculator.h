#pragma once

#include <vector>

#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"

class InterfaceCamera;
class TextMesh;

// Spare: shows the current, the average and the lowest frame rate once InitFpsCalculations has been called.
class FPSCalculator : public Component {
public:
    static constexpr const char *CURRENT_FPS_HEADER = "FPS", *AVERAGE_FPS_HEADER = "AVR", *MIN_FPS_HEADER = "MIN";

    Ref<SceneObject> wrapper;                             // hidden when there is no text to write to
    float normalFPSThreshold = 30, lowFPSThreshold = 25;  // below the first, the text is yellow; below the second, red
    float refreshInterval = 1;
    float minCountingCooldown = 10;              // seconds in which the lowest rate doesn't count, because a scene starts slowly
    int averageCountnterval = 20;                // how many refreshes the average covers
    Ref<TextMesh> mainTextMesh;                  // if not set, the one on this object
    Ref<TextMesh> averageTextMesh, minTextMesh;  // may be missing

    void InitFpsCalculations();
    void TurnCameraOff();  // switches it off and on every ten seconds; the difference is what the interface costs

    void WhenEnabled() override;
    void EachFrame() override { frameCount += Frame::isShown; }

private:
    void Calc();
    double Average(double frameRate);  // including this one
    void ShowMin();
    void Draw(TextMesh& label, const char* header, double frameRate) const;
    void SwitchCamera();

    bool shouldDrawAvr = false, shouldDrawMin = false;
    double lastCalcTime = 0;
    int frameCount = 0;
    bool firstCounting = true;  // the ring buffer isn't full yet
    size_t currentIndex = 0;
    std::vector<double> forAverageFps;  // a ring buffer
    double minFrameRate = 0;
    Ref<InterfaceCamera> switchedCamera;
};
