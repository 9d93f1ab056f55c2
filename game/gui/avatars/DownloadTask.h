#pragma once

#include "engine/drawing/chip/Image.h"
#include "engine/objects/Handler.h"
#include "game/foundation/time/TasksSheduler.h"
#include "game/gui/avatars/AvatarRecord.h"

namespace SocialNetworks::Avatars {
// Asks the game server for the address of a user's picture, and downloads it.
class DownloadTask : public Sheduler::Task {
public:
    using Loaded = Handler<const AvatarRecord&, const Image&>;  // the picture is empty after a failure

    DownloadTask(Shared<AvatarRecord> cell, Loaded loaded) : m_avatarRecord(std::move(cell)), OnAvatarLoaded(std::move(loaded)) {}
    Routine Run() override;

private:
    Shared<AvatarRecord> m_avatarRecord;
    Loaded OnAvatarLoaded;
};
}
