#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

class InterfaceCamera;
class ProgressBar;
class TextMesh;
class WaitingIndicatorBase;

// The picture that covers everything while scenes change or the game waits for its server, and the rotating ring that any code may show. It
// lives as long as the program.
class BravikSplashScreen : public Component {
public:
    static inline Ref<BravikSplashScreen> Instance;

    static void SetActive(bool on, bool showLabels = false);
    static bool IsShowed();
    static void SetActiveWaitingIndicator(bool on, const Ref<SceneObject>& parent = {}, const std::optional<Vec3>& position = {});

    // The state of a download, written by the code that runs it. The splash screen shows it.
    static constexpr double BYTES_IN_MB = 1048576;
    static inline bool IsBundlesLoaded = true;
    static inline long long LoadedBundlesFullSizeInBytes = 0, LoadedBundlesDownloadedSizeInBytes = 0;
    static double LoadedBundlesFullSize() { return double(LoadedBundlesFullSizeInBytes) / BYTES_IN_MB; }
    static double LoadedBundlesDownloadedSize() { return double(LoadedBundlesDownloadedSizeInBytes) / BYTES_IN_MB; }

    Ref<SceneObject> wrapper;  // everything that is visible
    Ref<TextMesh> lblLoading, lblSplashAdvice;
    Ref<SceneObject> waitingIndicatorParent;
    Ref<::WaitingIndicatorBase> WaitingIndicator;  // if not set, made from the edition's template
    Ref<ProgressBar> downloadBundlesProgressBar;   // may be missing, like its text
    Ref<TextMesh> downloadBundlesProgressText;     // a child of the bar, so it is hidden with it
    Colour downloadBundlesTextColor, downloadBundlesValueColor;
    Ref<InterfaceCamera> GuiCamera;  // the one on this object

    void WhenWoken() override;
    void EachFrame() override;

private:
    void SetLabelsVisibility(bool on);
    void ShowProgress(double fraction);
};
