#pragma once

// Something with numbered looks, its states, of which one means "on". What is only shown and hidden is an IActivatable.
struct IActivated {
    virtual ~IActivated() = default;
    virtual bool Activated() const = 0;
    virtual void Activated(bool on) = 0;
    virtual int State() const = 0;
    virtual void State(int state) = 0;
};
