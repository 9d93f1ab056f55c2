#pragma once

class VehicleController;

// In a team battle a bot wears the colours of its side: those of `BotSettings`, as the player sees it. People keep their camouflage.
void PaintInTeamColours(VehicleController& vehicle);
