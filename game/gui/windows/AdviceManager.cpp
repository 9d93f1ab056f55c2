/*
 * Gives any caller a random tip through the static Instance, which is set when the component
 * wakes.
 */
#include "game/gui/windows/AdviceManager.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/link/texts/Localizer.h"

SCENE_CLASS(AdviceManager, Component, advices)

std::string AdviceManager::GetRandomAdvice() {
    if (!Instance || Instance->advices.empty()) {
        DT::LogError("Cant get advice, some var not defined. instance = {0},advices = {1}, advices.Count = {2},",
                     Instance ? "AdviceManager" : "NULL", Instance ? "not null" : "NULL", 0);
        return "";
    }
    // The random number is a position in the list: with advices {4, 7}, position 1 gives
    // "advice_7".
    return Localizer::GetText("advice_" + std::to_string(Instance->advices[MiscTools::RandomBelow(int(Instance->advices.size()))]));
}
