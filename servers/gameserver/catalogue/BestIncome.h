#pragma once

struct Catalogue;
struct Earnings;
struct Profile;

// What players report beyond this isn't paid. It follows from the catalogue, so no new vehicle, price or module outgrows it: nobody who
// plays by the rules earns more in a minute, nor in a day, with the best vehicle that he has. An older earnings.json names limits of its
// own; they count where they are higher.
void AllowForBestIncome(Catalogue& catalogue);
Earnings EarningsOf(const Profile& profile, const Catalogue& catalogue);
