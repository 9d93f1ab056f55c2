#pragma once

struct Catalogue;
struct Earnings;
struct Profile;

// How much a player can earn in a minute and in a day by the rules, with the best vehicle that he has. What he reports beyond that isn't
// paid. It follows from the catalogue, so no new vehicle, price or module outgrows it. An older earnings.json names limits of its own; they
// count where they are higher.
void AllowForBestIncome(Catalogue& catalogue);                            // once, when all else is read: each vehicle's `mostAMinute`
Earnings EarningsOf(const Profile& profile, const Catalogue& catalogue);  // the catalogue's, with this player's limits
