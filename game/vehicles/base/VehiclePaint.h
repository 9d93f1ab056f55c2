#pragma once

class VehicleController;

// In a team battle a bot wears the colours of its side: those of `BotSettings`, as the player sees it. People keep their camouflage. In the
// editions where two fight alone, who has none wears the enemy's colours: two beginners would look alike.
void PaintInTeamColours(VehicleController& vehicle);
