#pragma once

class BattleCamera;

// What the battle camera is doing. Each frame the current state moves the camera by calling the matching function of BattleCamera.
class CamState {
public:
    explicit CamState(BattleCamera& camera) : camera(camera) {}
    virtual ~CamState() = default;
    virtual void CamMotion() = 0;

protected:
    BattleCamera& camera;
};

class IdleState : public CamState {  // the camera stands still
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
