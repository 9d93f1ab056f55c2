#pragma once

#include <deque>
#include <memory>
#include <string>

#include "engine/objects/Coroutine.h"
#include "engine/objects/Tracked.h"

class Shell;

// The idle shells of one template. Their objects belong to the battle's scene. A task that is waiting keeps its pool alive.
class ShellPool : public std::enable_shared_from_this<ShellPool> {
public:
    explicit ShellPool(std::string templateName) : shellName(std::move(templateName)) {}

    Task<Ref<Shell>> FromPool();  // hidden; throws if there is no such template
    void Return(const Ref<Shell>& shell);
    float Range() const;          // metres; 0 before the template is loaded
    Task<Ref<Shell>> AddShell();  // creates a hidden one; only Return puts it into the pool
    Task<> LoadTemplate();
    void PreloadTemplate() { LoadTemplate(); }

private:
    const std::string shellName;
    Ref<Shell> shellTemplate;
    std::deque<Ref<Shell>> shells;
};
