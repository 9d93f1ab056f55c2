#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"

class InterfaceCamera;

// Spare: takes screenshots by key, button or timer, and stores them in the data folder. There is only one, and it outlives its scene.
class ScreenShoot : public Component {
public:
    static inline Ref<ScreenShoot> instance;

    std::string name = "Screenshot";  // the files are Screenshot_1.png and so on
    int scale = 1;                    // times the screen's width and height
    std::string instantShotKey = "F12";
    bool screenOnStart = false;
    bool hideGUI = false;
    bool useTimer = false;
    float timerSeconds = 1;
    std::string timerShotKey = "F11";  // switches the timer on and off
    std::string slowmoKey = "P";
    float slowmoRatio = 0.2f;

    void GetScreenshot() { Run(Shoot()); }

    void WhenWoken() override;
    void BeforeFirstFrame() override;
    void EachFrame() override;

private:
    void FindGuiCameras();
    Routine Shoot();

    std::vector<Ref<InterfaceCamera>> guiCameras;
    int index = 0;
    double shootTime = 0;
};
