#include "game/battle/report/EventBatch.h"

#include <algorithm>

#include "game/battle/report/BattleServer.h"
#include "game/options/GameDataClock.h"

size_t Http::SendEventBatch(int battleId, const std::vector<std::string>& events, Manager::WWWResultCallback answered,
                            Manager::WWWResultCallback failed) {
    const size_t count = std::min(events.size(), BattleServer::mostEventsABatch);
    const auto request = Manager::CreateRequest("/battle/events");
    request->Form.Add("timestamp", std::to_string(static_cast<long long>(GameData::CurrentTimeStamp())));
    request->Form.Add("battleId", std::to_string(battleId));
    for (size_t i = 0; i < count; ++i) request->Form.Add("events[]", events[i]);
    Manager::StartAsyncRequest(request, std::move(answered), std::move(failed));
    return count;
}
