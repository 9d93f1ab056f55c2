#pragma once

// The weather of all maps comes from the north.
namespace Weather {
float Facing();  // 1 while the main camera looks north, falling evenly to 0 at east and west, and 0 beyond
}
