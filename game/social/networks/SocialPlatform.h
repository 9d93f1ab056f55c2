#pragma once

#include "engine/data/Enum.h"

ENUM(SocialPlatform, Undefined, Facebook, Vkontakte, Odnoklassniki, Mail)
