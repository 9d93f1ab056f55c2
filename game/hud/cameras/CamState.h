#pragma once

class BattleCamera;

// What the battle camera is doing: one of these moves it each frame, by a function that BattleCamera has for it.
class CamState {
public:
    explicit CamState(BattleCamera& camera) : camera(camera) {}
    virtual ~CamState() = default;
    virtual void CamMotion() = 0;

protected:
    BattleCamera& camera;
};

class IdleState : public CamState {  // it stands still
    using CamState::CamState;
    void CamMotion() override {}
};

class RegularState : public CamState {
    using CamState::CamState;
    void CamMotion() override;
};

class ShowKillerState : public CamState {
    using CamState::CamState;
    void CamMotion() override;
};

class ZoomedState : public CamState {
    using CamState::CamState;
    void CamMotion() override;
};
