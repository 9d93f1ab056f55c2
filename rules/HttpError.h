#pragma once

#include "engine/base/Enum.h"

namespace Http {
// Why the game server refused a request. Players see the number. InternalServerError also stands for everything that goes wrong on the way,
// and InternalInvalidChatMessage for too many messages or mails. After PlayerUnknownToken, the game quits, and gets another token at its
// next start.
ENUM(Error, NoError = 0, InternalInvalidParameters = 1000, InternalInvalidNickname = 1001, InternalServerError = 1002,
     InternalInvalidChatMessage = 1003, InternalInvalidFeedbackMessage = 1004, InternalDeploying = 1503, ShopNotEnoughMoney = 3000,
     ShopPriceRaised = 3001, PlayerBanned = 4000, PlayerUnknownToken = 4001, PlayerNotInClan = 4002, PlayerEulaNotAccepted = 4003,
     ClanInvalidName = 5000, ClanInvalidSlogan = 5001, ClanLowLevelForCreateClan = 5002, ClanLowLevelForJoinClan = 5003, ClanIsFull = 5004,
     ClanNameAlreadyExists = 5005, ClanCanNotRemoveCommander = 5006, ClanMemberAlreadyInClan = 5007, ClanMemberIsNotCommander = 5008,
     ClanPlayerIsNotInClan = 5009)
}
