#include "game/script/StateReport.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <set>

#include "engine/objects/Now.h"
#include "engine/objects/SceneObject.h"
#include "engine/rooms/NetworkView.h"
#include "game/battle/bonuses/BonusDispatcher.h"
#include "game/battle/bonuses/BonusItem.h"
#include "game/battle/bonuses/GoldRush.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/ScoreCounter.h"
#include "game/foundation/tools/Format.h"
#include "game/gui/windows/MessageBox.h"
#include "game/hangar/pages/HangarController.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/consumables/ActiveEffects.h"
#include "game/vehicles/consumables/BattleItem.h"
#include "game/vehicles/consumables/Landmine.h"

// By profile, because a player who comes back has a new number in the room.
static std::string Table(bool ofBots) {
    std::multiset<std::string> rows;
    for (const auto& [id, row] : BattleController::FinalStat())
        if ((row->profileId < 0) == ofBots) rows.insert(Format("{0}:{1}:{2}:{3},", row->profileId, row->score, row->kills, row->deaths));
    std::string table;
    for (const std::string& row : rows) table += row;
    return table;
}

static std::string Teams() {
    const int own = ScoreCounter::FriendTeamScore, other = ScoreCounter::EnemyTeamScore;
    return BattleController::MyPlayerTeamId() == 0 ? Format("{0}:{1}", own, other) : Format("{0}:{1}", other, own);
}

static std::string Effects(const VehicleController& vehicle) {
    std::multiset<std::string> effects;
    for (const auto& [id, effect] : vehicle.effects->All()) effects.insert(Format("{0}:{1},", effect.Type(), effect.ModValue()));
    std::string list;
    for (const std::string& effect : effects) list += effect;
    return list;
}

// In whole metres. For bonuses and mines, all devices compute it from the same numbers, so it is rounded alike.
static std::string PlaceOf(const SceneObject& object) {
    const Vec3 place = object.Position();
    return Format("{0}:{1}:{2}", std::lround(place.x), std::lround(place.y), std::lround(place.z));
}

// Where a vehicle has stood for three seconds. Nothing while it drives, because others see that later.
static std::string Stands(const VehicleController& vehicle) {
    constexpr float sway = 0.5f;  // metres
    static std::map<int, std::pair<Vec3, double>> stops;
    auto& [place, since] = stops[vehicle.data->playerId];
    const Vec3 here = vehicle.object.Position();
    if (Distance(here, place) > sway || !vehicle.IsAvailable()) std::tie(place, since) = std::pair(here, Now::realTime);
    return Now::realTime < since + 3 ? "" : PlaceOf(vehicle.object);
}

// What all players have to see alike: vehicles and items as their owner does, everything else as the master does. Each line here is
// compared in all rounds that use all_keep_up.
static std::string SeenByAll() {
    std::string seen;
    bool decides = Realtime().IsMaster();
    const auto add = [&](const auto& whose, const char* what, const auto& value) {
        std::string text = TextOf(value);
        std::ranges::replace(text, ' ', '_');
        seen += Format(" {0}{1}.{2}={3}", decides ? "*" : "", whose, what, text);
    };
    add("room", "master", Realtime().MasterNumber());
    add("room", "teams", Teams());
    add("room", "pot", GoldRush::TotalStake());
    add("room", "potLeader", GoldRush::Leader());
    for (const auto& bonus : BonusDispatcher::BonusItems())
        if (!bonus->IsTaken())
            add("bonus", TextOf(bonus->Id()).c_str(), Format("{0}:{1}:{2}", bonus->bonusType, bonus->info.amount, PlaceOf(bonus->object)));
    for (const auto& view : NetworkView::All()) {
        const auto item = view->object.Get<BattleItem>();
        if (!item || !view->object.Active()) continue;
        decides = view->IsMine();
        const std::string place = item.As<Landmine>() ? PlaceOf(view->object) : "";  // others move with a vehicle, or fly
        add("item", TextOf(view->Id()).c_str(),
            Format("{0}:{1}:{2}", item->Class().name, item->Owner() ? item->Owner()->data->playerId : 0, place));
    }
    for (const auto& [id, row] : BattleController::GameStat()) {
        const auto vehicle = BattleController::Vehicle(id);
        decides = vehicle && vehicle->IsMine();
        add(id, "score", row->score);
        add(id, "kills", row->kills);
        add(id, "deaths", row->deaths);
        if (!vehicle) continue;
        add(id, "name", vehicle->data->playerName);
        add(id, "level", vehicle->data->playerLevel);
        add(id, "vip", vehicle->data->vip);
        add(id, "clan", vehicle->data->clanName);
        add(id, "country", vehicle->data->country);
        add(id, "hidesFlag", vehicle->data->hideMyFlag);
        add(id, "team", vehicle->data->teamId);
        add(id, "vehicle", vehicle->id);
        add(id, "pattern", vehicle->data->patternId);
        add(id, "decal", vehicle->data->decalId);
        add(id, "inPlay", vehicle->IsAvailable());
        add(id, "stands", Stands(*vehicle));
        add(id, "armour", vehicle->Armor());
        add(id, "fullArmour", vehicle->MaxArmor());
        add(id, "effects", Effects(*vehicle));
        add(id, "canHit", vehicle->HitMask() != 0);
    }
    return seen;
}

void StateReport::Begin(const std::string& file) {
    object.KeepAcrossScenes();
    out.open(file, std::ios::app);  // a player whose game is started again keeps the same file
}

void StateReport::EachFrameLate() {
    const Room* room = Realtime().CurrentRoom();
    const bool fights = room && BattleController::PlayerInBattle();
    const std::string place = fights ? "battle" : HangarController::IsReady() ? "hangar" : "away";
    std::string state = Format("place={0} room={1} master={2} message={3} own={4} table={5} teams={6} bots={7} team={8}", place,
                               room ? room->name : "", int{room && Realtime().IsMaster()}, int{MessageBox::IsShown()},
                               ProfileInfo::profileId, Table(false), Teams(), Table(true), BattleController::MyPlayerTeamId());
    if (fights) state += SeenByAll();
    if (state == last) return;
    last = std::move(state);
    out << last << std::endl;
}
