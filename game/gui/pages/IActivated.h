#pragma once

// Something with numbered states, one of which means "on". For things that are only shown and hidden, see IActivatable.
struct IActivated {
    virtual ~IActivated() = default;
    virtual bool Activated() const = 0;
    virtual void Activated(bool on) = 0;
    virtual int State() const = 0;
    virtual void State(int state) = 0;
};
