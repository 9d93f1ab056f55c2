#pragma once

// Something that is shown and hidden as a whole. What has several looks is an IActivated.
struct IActivatable {
    virtual ~IActivatable() = default;
    virtual void SetActive(bool on) = 0;
    virtual bool IsActive() const = 0;
};

// What a tab shows while it is selected.
struct ITogglablePageController : IActivatable {};
