#pragma once

// Something that is shown and hidden as a whole. For things with several states, see IActivated.
struct IActivatable {
    virtual ~IActivatable() = default;
    virtual void SetActive(bool on) = 0;
    virtual bool IsActive() const = 0;
};

// The page that a tab shows while it is selected.
struct ITogglablePageController : IActivatable {};
