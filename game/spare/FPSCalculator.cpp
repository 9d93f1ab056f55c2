#include "game/spare/FPSCalculator.h"

#include <algorithm>
#include <numeric>

#include "engine/data/SceneClass.h"
#include "engine/objects/Now.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/InterfaceCamera.h"
#include "game/foundation/tools/DT.h"

SCENE_CLASS(FPSCalculator, Component, wrapper, normalFPSThreshold, lowFPSThreshold, refreshInterval, minCountingCooldown,
            averageCountnterval, mainTextMesh, averageTextMesh, minTextMesh, InitFpsCalculations, TurnCameraOff)

static constexpr double CameraSwitchSeconds = 10;
static constexpr Colour Red{1, 0, 0}, Yellow{1, 0.92f, 0.016f}, Green{0, 1, 0};

static double Rounded(double frameRate) {
    return std::round(frameRate * 100) / 100;
}

void FPSCalculator::WhenEnabled() {
    lastCalcTime = Now::realTime;  // frames are counted from now
    frameCount = 0;
}

void FPSCalculator::InitFpsCalculations() {
    if (!mainTextMesh) mainTextMesh = object.Get<TextMesh>();
    if (!mainTextMesh) {
        DT::Log("No Sprite2dTextMesh component to show FPS");
        if (wrapper) wrapper->Active(false);
        return;
    }

    shouldDrawAvr = bool(averageTextMesh);
    forAverageFps.assign(size_t(std::max(averageCountnterval, 1)), 0);
    currentIndex = 0;
    firstCounting = true;

    shouldDrawMin = false;
    minFrameRate = std::numeric_limits<double>::max();
    CancelCalls(&FPSCalculator::ShowMin);
    if (minTextMesh) {
        minTextMesh->object.Active(false);
        CallAfter(minCountingCooldown, &FPSCalculator::ShowMin);
    }

    CancelCalls(&FPSCalculator::Calc);
    CallEvery(refreshInterval, &FPSCalculator::Calc);
}

void FPSCalculator::ShowMin() {
    minTextMesh->object.Active(true);
    shouldDrawMin = true;
}

void FPSCalculator::Calc() {
    const double seconds = Now::realTime - lastCalcTime;
    if (seconds <= 0) return;
    lastCalcTime = Now::realTime;
    const double frameRate = Rounded(std::exchange(frameCount, 0) / seconds);

    Draw(*mainTextMesh, CURRENT_FPS_HEADER, frameRate);
    if (shouldDrawAvr) Draw(*averageTextMesh, AVERAGE_FPS_HEADER, Average(frameRate));
    if (shouldDrawMin) Draw(*minTextMesh, MIN_FPS_HEADER, minFrameRate = std::min(minFrameRate, frameRate));
}

double FPSCalculator::Average(double frameRate) {
    forAverageFps[currentIndex] = frameRate;
    currentIndex = (currentIndex + 1) % forAverageFps.size();
    if (currentIndex == 0) firstCounting = false;
    const size_t stored = firstCounting ? currentIndex : forAverageFps.size();
    return Rounded(std::accumulate(forAverageFps.begin(), forAverageFps.end(), 0.0) / double(stored));
}

void FPSCalculator::Draw(TextMesh& label, const char* header, double frameRate) const {
    label.text = Format("{0}: {1}", header, frameRate);
    label.colour = frameRate < lowFPSThreshold ? Red : frameRate < normalFPSThreshold ? Yellow : Green;
}

void FPSCalculator::TurnCameraOff() {
    if (!IsCallPending(&FPSCalculator::SwitchCamera)) CallEvery(CameraSwitchSeconds, &FPSCalculator::SwitchCamera);
}

void FPSCalculator::SwitchCamera() {
    if (!switchedCamera) switchedCamera = InterfaceCamera::Main();  // once it is off, it is no longer the main one
    if (switchedCamera) switchedCamera->Enabled(!switchedCamera->Enabled());
}
