#pragma once

// The state of the player's wheel of fortune, as stored in the profile.
namespace WheelRecord {
int AttemptsLeft();
int Sector();                   // the prize that was drawn but not yet taken; 0 if none
long long TimeToNextAttempt();  // seconds
int CurAttempt();               // from 1; stays at the last one when all are used

inline bool IsAllAttemptsUsed() {
    return AttemptsLeft() <= 0;
}
inline bool IsWaitingForNextAttempt() {
    return AttemptsLeft() > 0 && TimeToNextAttempt() > 0;
}
inline bool CanSpinTheRoulett() {
    return AttemptsLeft() > 0 && TimeToNextAttempt() <= 0;
}
inline bool IsAwardObtained() {  // no prize is waiting
    return Sector() == 0;
}
}
