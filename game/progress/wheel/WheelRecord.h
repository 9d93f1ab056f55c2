#pragma once

// Where the player stands with the wheel of fortune, as his profile tells it.
namespace WheelRecord {
int AttemptsLeft();
int Sector();                   // the prize that was rolled and not yet taken; 0: none
long long TimeToNextAttempt();  // seconds
int CurAttempt();               // from 1; once all are used, still the last

inline bool IsAllAttemptsUsed() {
    return AttemptsLeft() <= 0;
}
inline bool IsWaitingForNextAttempt() {
    return AttemptsLeft() > 0 && TimeToNextAttempt() > 0;
}
inline bool CanSpinTheRoulett() {
    return AttemptsLeft() > 0 && TimeToNextAttempt() <= 0;
}
inline bool IsAwardObtained() {  // no prize is left to be taken
    return Sector() == 0;
}
}
