#pragma once

class VehicleController;

// Whether another player's vehicle takes part in the battle. He tells it himself, but who is out of play can't be hit: so he can't hide
// at will, and hits nobody from there.
struct Presence {
    static void Made(VehicleController& vehicle);       // it will soon be in play
    static void Destroyed(VehicleController& vehicle);  // its shells may still fly
    static void Returned(VehicleController& vehicle);   // from its death; its next state shows that
    static bool Heed(VehicleController& vehicle, bool told);

    static bool MayStillHit(VehicleController& vehicle);
    static void Forget();  // in another room the numbers belong to others
};
