#include "game/vehicles/shells/ShellPool.h"

#include "game/foundation/tools/DT.h"
#include "game/link/bundles/ContentBundleManager.h"
#include "game/vehicles/shells/Shell.h"
#include "game/world/quality/QualityManager.h"

Task<Ref<Shell>> ShellPool::FromPool() {
    while (!shells.empty()) {
        const Ref<Shell> shell = shells.front();
        shells.pop_front();
        if (shell) co_return shell;
    }
    co_return co_await AddShell();
}

void ShellPool::Return(const Ref<Shell>& shell) {
    if (shell) shells.push_back(shell);
}

float ShellPool::Range() const {
    return shellTemplate ? shellTemplate->maxDistance : 0;
}

Task<Ref<Shell>> ShellPool::AddShell() {
    const auto kept = shared_from_this();
    if (!shellTemplate) {
        DT::LogWarning("The template of the pool {0} is missing and is loaded now", shellName);
        co_await LoadTemplate();
    }
    const auto shell = shellTemplate->object.Copy()->Get<Shell>();
    shell->object.Active(false);
    shell->shellName = shellName;
    co_return shell;
}

Task<> ShellPool::LoadTemplate() {
    const auto kept = shared_from_this();
    const std::string name = shellName + QualityManager::QualitySuffix();
    const auto loaded = co_await ContentBundles::ContentBundleManager::LoadTemplateAsync(HelpTools::GameBundle("shells"), name);
    if (loaded) shellTemplate = loaded->Get<Shell>();
    if (!shellTemplate) throw std::runtime_error("there is no shell '" + name + "'");
}
