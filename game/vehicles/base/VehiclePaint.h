#pragma once

#include <vector>

#include "engine/drawing/Material.h"
#include "engine/objects/Component.h"

class VehicleController;

// In the template of a bot: without camouflage it wears one of these paints. A beginner's opponents all drive the same vehicle, and he
// shall know again who has destroyed him.
class PaintBox : public Component {
public:
    std::vector<Shared<Material>> paints;

    const Material& Choice();  // at first the one that the fewest others wear, and from then on the same

private:
    Shared<Material> choice;
};

// In a team battle a bot wears the colours of its side: those of `BotSettings`, as the player sees it. People keep their camouflage. In the
// editions where two fight alone, who has none wears the enemy's colours: two beginners would look alike. Elsewhere a bot looks into its
// `PaintBox`.
void PaintByRole(VehicleController& vehicle);
