#pragma once

#include "engine/base/Enum.h"

ENUM(SocialPlatform, Undefined, Facebook, Vkontakte, Odnoklassniki, Mail)
