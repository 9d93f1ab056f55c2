#pragma once

#include <vector>

#include "engine/objects/Coroutine.h"

class BotAI;

// What a bot is doing: roaming, freeing itself, chasing... States differ in the brain's routines that they pause, and in the routine that
// drives the vehicle meanwhile. Only BotAI::SetState starts a state.
class BotState {
public:
    using Updating = Routine (BotAI::*)();

    BotState(BotAI& botAI, Updating updating, std::vector<const Routine*> paused)
        : botAI(botAI), updating(updating), paused(std::move(paused)) {}
    BotState(const BotState&) = delete;
    virtual ~BotState() = default;

    void OnStart();

protected:
    virtual bool Prepare() { return true; }  // false if it has switched to another state

    BotAI& botAI;

private:
    Updating updating;
    std::vector<const Routine*> paused;
};

// On the way to the brain's ClosestBonus.
class TakingBonusState : public BotState {
public:
    using BotState::BotState;

protected:
    bool Prepare() override;
};
