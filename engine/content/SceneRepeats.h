#pragma once

#include "engine/content/SceneText.h"

// Expands lines that stand for many objects, so that a map needn't list every fence and tree:
//
//     Fence at=20,0,4 turn=0,30,0 : Row of=WoodenFence count=5 step=4,0,0
//     Forest at=-90,0,110 : Wood of=[Fir Fir Birch] count=40 area=80,60 seed=3
//     Halves : Opposite
//         Bunker at=30,0,-76 : Bunker
//
// content/SCENES.md explains what each of them does.
void WriteOutRepeats(SceneText& scene);  // throws ContentMistake
