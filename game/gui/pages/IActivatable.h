#pragma once

// A page of its own that can be shown and hidden. What has several looks is an IActivated.
struct IActivatable {
    virtual ~IActivatable() = default;
    virtual void SetActive(bool on) = 0;
    virtual bool IsActive() = 0;
};

// What a tab shows while it is selected.
struct ITogglablePageController : IActivatable {};
