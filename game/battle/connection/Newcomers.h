#pragma once

// When the others have entered the room. Who was there before this player has been there for long.
namespace Newcomers {
void Entered(int player);
double SecondsSince(int player);
double SecondsHere();  // since this player has
void Forget();         // in another room the numbers belong to others
}
