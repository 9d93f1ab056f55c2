/*
 * Keeps one splash screen across scenes and controls it through static functions that work on
 * Instance. SetActive switches the wrapper and fills or empties the labels, while EachFrame shows
 * the progress of a download as long as the screen is visible. The two meet in the progress bar:
 * while it is active, SetLabelsVisibility leaves the labels empty. The download figures are
 * static, so they can be written before a splash screen exists.
 */
#include "game/gui/windows/BravikSplashScreen.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "engine/data/SceneClass.h"
#include "engine/data/Templates.h"
#include "engine/device/Log.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/InterfaceCamera.h"
#include "game/foundation/tools/Format.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/gui/labels/ProgressBar.h"
#include "game/gui/windows/AdviceManager.h"
#include "game/gui/windows/WaitingIndicatorBase.h"
#include "game/link/texts/Localizer.h"
#include "game/options/GameDataEditions.h"
#include "game/options/Interface.h"

SCENE_CLASS(BravikSplashScreen, Component, wrapper, lblLoading, lblSplashAdvice, waitingIndicatorParent, WaitingIndicator,
            downloadBundlesProgressBar, downloadBundlesProgressText, downloadBundlesTextColor, downloadBundlesValueColor)

void BravikSplashScreen::WhenWoken() {
    // A further copy removes itself before it touches anything, so the first one stays the
    // Instance and keeps its state.
    if (Instance) return object.Destroy();
    Instance = this;
    object.KeepAcrossScenes();
    object.pose.position = {};
    GuiCamera = object.Get<InterfaceCamera>();

    if (downloadBundlesProgressBar) downloadBundlesProgressBar->object.Active(!IsBundlesLoaded);
    if (downloadBundlesProgressText) downloadBundlesProgressText->text = "";
    // Has to follow the switching of the bar, because it reads whether the bar is active.
    SetLabelsVisibility(false);

    if (WaitingIndicator) return;
    const std::string folder = ToString(GameData::CurInterface());
    // If there is no such template, WaitingIndicator stays empty and SetActiveWaitingIndicator
    // only writes to the log.
    if (const auto source = Templates::Load(folder + "/Other/WaitingIndicator" + GameData::InterfaceShortName())) {
        const auto indicator = source->Copy(waitingIndicatorParent);
        indicator->pose.position = {};
        WaitingIndicator = indicator->Get<::WaitingIndicatorBase>();
    }
}

void BravikSplashScreen::SetActive(bool on, bool showLabels) {
    if (!Instance) return Log::Error("SplashScreen.Instance == null!");
    if (on && IsShowed()) return;  // it keeps its current labels
    Instance->wrapper->Active(on);
    // Filling the labels draws a new random tip, so each new showing with labels can have a
    // different one.
    Instance->SetLabelsVisibility(showLabels);
}

bool BravikSplashScreen::IsShowed() {
    return Instance && Instance->wrapper->Active();
}

void BravikSplashScreen::SetActiveWaitingIndicator(bool on, const Ref<SceneObject>& parent, const std::optional<Vec3>& position) {
    if (!Instance) return Log::Info("SetActiveWaitingIndicator(). Instance == null!!!");
    const auto indicator = Instance->WaitingIndicator;
    if (!indicator) return Log::Info("SetActiveWaitingIndicator(). Instance.waitingIndicator == null!!!");
    on ? indicator->Show(parent, position) : indicator->Hide();
}

void BravikSplashScreen::SetLabelsVisibility(bool on) {
    // A missing bar counts as no download, so the labels can then be filled.
    const bool isDownloadShown = downloadBundlesProgressBar && downloadBundlesProgressBar->object.Active();
    const bool filled = on && !isDownloadShown;
    lblLoading->text = filled ? Localizer::GetText("lblDownloading") : "";
    lblSplashAdvice->text = filled ? AdviceManager::GetRandomAdvice() : "";
}

void BravikSplashScreen::EachFrame() {
    if (!IsShowed() || !downloadBundlesProgressBar) return;
    const double fullSize = LoadedBundlesFullSize();
    // A full size of 0 counts as no download. This also prevents a division by zero in the next
    // line.
    const bool isDownloading = !IsBundlesLoaded && !HelpTools::Approximately(fullSize, 0.0);
    // With 25 of 100 MiB loaded this is 0.25. Without a download it is 1, which hides the bar
    // below.
    const double fraction = isDownloading ? LoadedBundlesDownloadedSize() / fullSize : 1;

    if (isDownloading) ShowProgress(fraction);
    // Comes after ShowProgress, so that the bar already has its new value when it appears.
    downloadBundlesProgressBar->object.Active(!HelpTools::Approximately(fraction, 1.0));
}

void BravikSplashScreen::ShowProgress(double fraction) {
    downloadBundlesProgressBar->Percentage(float(fraction));
    if (!downloadBundlesProgressText) return;

    const auto twoDecimals = [](double value) {
        char text[32];
        std::snprintf(text, sizeof text, "%.2f", value);
        return std::string(text);
    };
    // The first colour is for the words around the numbers. Until the texts are loaded, there are only the numbers.
    const std::vector<std::string> parts{HelpTools::ToSprite2dColorFormatString(downloadBundlesTextColor),
                                         HelpTools::ToSprite2dColorFormatString(downloadBundlesValueColor),
                                         std::to_string(int(std::clamp(std::floor(fraction * 100), 0.0, 100.0))),
                                         twoDecimals(LoadedBundlesDownloadedSize()), twoDecimals(LoadedBundlesFullSize())};
    // The order of `parts` has to match the placeholders {0} to {4}. With 1.5 of 6 MiB loaded, the
    // last three are "25", "1.50" and "6.00". The percentage is rounded down, so 99.9 still shows
    // as 99.
    downloadBundlesProgressText->text =
        Localizer::Loaded() ? Localizer::GetText("lblDownloadBundlesText", parts) : Format("{0}{1}{2}% ({3}MiB / {4}MiB)", parts);
}
