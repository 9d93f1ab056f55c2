#pragma once

#include <string>

#include "engine/math/Quat.h"
#include "engine/objects/Coroutine.h"
#include "engine/objects/Tracked.h"

class Shell;

// Shells are reused: each template in the bundle "shells" has its own pool.
namespace ShellPoolManager {
// Hidden until it is activated. The first shell of a kind may take some frames, so check afterwards whether the shooter is still there.
Task<Ref<Shell>> GetShell(std::string templateName);
Task<Ref<Shell>> GetShell(std::string templateName, Vec3 position, Quat rotation);
float RangeOf(const std::string& templateName);  // metres that it can fly; 0 until one has been fired here
void ReturnToPool(const Ref<Shell>& shell);

void PreloadShells();   // those that this edition's guns fire
void ClearAllPools();   // when the battle ends
void ReloadAllPools();  // after a change of quality, because the templates depend on it
}
