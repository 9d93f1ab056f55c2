#pragma once

// Something with numbered looks, of which one means "on".
struct IActivated {
    virtual ~IActivated() = default;
    virtual bool Activated() = 0;
    virtual void Activated(bool on) = 0;
    virtual int State() = 0;
    virtual void State(int state) = 0;
};
