#include "game/vehicles/shells/ShellPoolManager.h"

#include <map>

#include "game/foundation/tools/DT.h"
#include "game/options/GameDataEditions.h"
#include "game/options/Interface.h"
#include "game/vehicles/shells/Shell.h"
#include "game/vehicles/shells/ShellPool.h"

namespace {
std::map<std::string, std::shared_ptr<ShellPool>> pools;

// In the other editions a shell is loaded when the first of its kind is fired.
const std::map<Interface, std::vector<std::string>> preloadShells = {
    {Interface::Nortage, {"Shell_MachineGun", "Shell_1", "Shell_2", "Shell_3"}},
    {Interface::Halvren, {"Shell_1", "Shell_SACLOSMissile"}},
    {Interface::Kestrane, {"Shell_1", "Shell_SACLOSMissile"}},
    {Interface::Yselle, {"Shell_1"}},
};

ShellPool& PoolOf(const std::string& templateName) {
    auto& pool = pools[templateName];
    if (!pool) pool = std::make_shared<ShellPool>(templateName);
    return *pool;
}
}

Task<Ref<Shell>> ShellPoolManager::GetShell(std::string templateName) {
    return PoolOf(templateName).FromPool();
}

Task<Ref<Shell>> ShellPoolManager::GetShell(std::string templateName, Vec3 position, Quat rotation) {
    const auto shell = co_await GetShell(std::move(templateName));
    shell->SetPositionAndRotation(position, rotation);
    co_return shell;
}

float ShellPoolManager::RangeOf(const std::string& templateName) {
    const auto pool = pools.find(templateName);
    return pool == pools.end() ? 0 : pool->second->Range();
}

void ShellPoolManager::ReturnToPool(const Ref<Shell>& shell) {
    const auto pool = pools.find(shell->shellName);
    if (pool == pools.end()) return DT::LogError("Pool ({0}) doesn't exist", shell->shellName);
    pool->second->Return(shell);
}

void ShellPoolManager::PreloadShells() {
    const auto names = preloadShells.find(GameData::CurInterface());
    if (names == preloadShells.end()) return;
    for (const std::string& name : names->second)
        if (!pools.contains(name)) PoolOf(name).PreloadTemplate();
}

void ShellPoolManager::ClearAllPools() {
    pools.clear();
}

void ShellPoolManager::ReloadAllPools() {
    ClearAllPools();
    PreloadShells();
}
