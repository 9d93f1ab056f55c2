#pragma once

#include <algorithm>
#include <map>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/device/Log.h"
#include "engine/objects/SceneObject.h"
#include "engine/widgets/ToggleButtonGroup.h"
#include "game/gui/pages/IActivatable.h"

// Gives the owner of a toggle group the selected toggle, as a number or an enumeration value, and those selected before it. This object
// can't be copied or moved, so the owner holds it in a std::unique_ptr or std::optional.
template <class T>
class ToggleBehaviourWithoutPagesBase : public Tracked {
public:
    using ChangeHandler = Handler<Ref<::ToggleButtonGroup>>;

    ToggleBehaviourWithoutPagesBase(Ref<::ToggleButtonGroup> group, ChangeHandler onChange) : group(group), onChange(std::move(onChange)) {
        group->changed = {};  // drops the scene's own handler: the owner is notified through `onChange`
        group->OnChange += {this, &ToggleBehaviourWithoutPagesBase::OnChanged};
    }
    ToggleBehaviourWithoutPagesBase(const ToggleBehaviourWithoutPagesBase&) = delete;

    const Ref<::ToggleButtonGroup>& ToggleButtonGroup() const { return group; }
    const std::vector<T>& PreviousToggles() const { return previousToggles; }  // the last is the current one
    void ForgetPreviousToggles() { previousToggles.clear(); }
    bool ContainsIndex(int index) const { return index < int(group->buttons.size()); }

    T CurrentToggle() const { return FromIndex(group->SelectedIndex()); }
    // With `riseEventWithTheSameIndex`, selecting the selected toggle again counts as a change, too. `onChangeDelegate` runs after the
    // toggle has been selected, even if it already was.
    void SetCurrentToggleId(T toggleId, bool riseEventWithTheSameIndex = false, const Handler<>& onChangeDelegate = {}) {
        const int previous = group->SelectedIndex(), next = ToIndex(toggleId);
        group->SelectedIndex(next);
        onChangeDelegate();
        if (next == previous && riseEventWithTheSameIndex) OnChanged(group);
    }
    virtual void OnChanged(Ref<::ToggleButtonGroup> changed) {
        previousToggles.push_back(CurrentToggle());
        onChange(changed);
    }

protected:
    virtual T FromIndex(int index) const { return static_cast<T>(index); }
    virtual int ToIndex(T toggle) const { return int(toggle); }

private:
    Ref<::ToggleButtonGroup> group;
    ChangeHandler onChange;
    std::vector<T> previousToggles;
};

// Adds a page for each toggle and shows only the selected toggle's page.
template <class T>
class ToggleBehaviourWithPagesBase : public ToggleBehaviourWithoutPagesBase<T> {
    using Base = ToggleBehaviourWithoutPagesBase<T>;

public:
    ToggleBehaviourWithPagesBase(Ref<::ToggleButtonGroup> group, const std::vector<Ref<SceneObject>>& controllerObjects,
                                 typename Base::ChangeHandler onChange)
        : Base(std::move(group), std::move(onChange)) {
        SetupTogglablePageControllers(controllerObjects);
    }

    // One object for each toggle, in order. Some may be null.
    void SetupTogglablePageControllers(const std::vector<Ref<SceneObject>>& controllerObjects) {
        if (controllerObjects.empty()) return;
        if (controllerObjects.size() != PageCount()) return Log::Error("controllerObjects array must be the same size as enumType!");
        toggleControllers.clear();
        for (int i = 0; i < int(controllerObjects.size()); ++i)
            toggleControllers[this->FromIndex(i)] =
                controllerObjects[i] ? controllerObjects[i]->template Get<ITogglablePageController>() : Ref<ITogglablePageController>();
    }
    Ref<ITogglablePageController> GetTogglablePageController(T toggle) const {
        const auto found = toggleControllers.find(toggle);
        return found == toggleControllers.end() ? Ref<ITogglablePageController>() : found->second;
    }

    void OnChanged(Ref<::ToggleButtonGroup> changed) override {
        for (auto& [toggle, controller] : toggleControllers)
            if (controller) controller->SetActive(toggle == Base::CurrentToggle());
        Base::OnChanged(changed);
    }

    // Spare: nothing calls these.
    Ref<ITogglablePageController> GetCurrentTogglablePageController() const { return GetTogglablePageController(Base::CurrentToggle()); }

protected:
    virtual size_t PageCount() const { return Base::ToggleButtonGroup()->buttons.size(); }

private:
    std::map<T, Ref<ITogglablePageController>> toggleControllers;
};

// One toggle for each value of an enumeration, in ascending order. The owner adds the pages afterwards with SetupTogglablePageControllers.
template <NamedEnum T>
class ToggleBehaviourWithPagesEnum : public ToggleBehaviourWithPagesBase<T> {
public:
    explicit ToggleBehaviourWithPagesEnum(Ref<::ToggleButtonGroup> group, Handler<Ref<::ToggleButtonGroup>> onChange = {})
        : ToggleBehaviourWithPagesBase<T>(std::move(group), {}, std::move(onChange)) {
        for (const auto& entry : EnumEntries(T{})) tabsEnumList.push_back(static_cast<T>(entry.value));
        std::ranges::sort(tabsEnumList);
    }

protected:
    T FromIndex(int index) const override { return tabsEnumList.at(index); }
    int ToIndex(T toggle) const override { return int(std::ranges::find(tabsEnumList, toggle) - tabsEnumList.begin()); }
    size_t PageCount() const override { return tabsEnumList.size(); }

private:
    std::vector<T> tabsEnumList;
};

// The page Bank uses ToggleBehaviourWithPagesEnum by this name.
template <NamedEnum T>
using TabBehaviourBank = ToggleBehaviourWithPagesEnum<T>;
