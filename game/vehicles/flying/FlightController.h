#pragma once

#include "game/vehicles/base/VehicleController.h"

// Stand-in: the base of helicopters, planes and spaceships. So far it only tells that a vehicle flies.
class FlightController : public VehicleController {};
