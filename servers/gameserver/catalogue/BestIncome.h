#pragma once

struct Catalogue;
struct Earnings;
struct Profile;

// How much a player can earn by the rules in a minute and in a day, with their best vehicle. What the game reports beyond that isn't paid.
// It follows from the catalogue, so no new vehicle, price or module can outgrow it. An older earnings.json has limits of its own, which
// count where they are higher.
void AllowForBestIncome(Catalogue& catalogue);                            // sets each vehicle's `mostAMinute`; call it last
Earnings EarningsOf(const Profile& profile, const Catalogue& catalogue);  // the catalogue's, with this player's limits
