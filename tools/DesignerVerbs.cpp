#include "tools/DesignerVerbs.h"

#include "engine/data/Templates.h"
#include "engine/device/Files.h"
#include "engine/drawing/ParticleBatch.h"
#include "engine/drawing/chip/Texture.h"
#include "engine/drawing/scene/Camera.h"
#include "engine/drawing/scene/Line.h"
#include "engine/host/ScriptVerbs.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/PhysicsCollider.h"
#include "engine/physics/PhysicsWorld.h"
#include "game/battle/course/BattleController.h"
#include "game/bots/brain/PathBotAI.h"
#include "game/script/GameScriptVerbs.h"

namespace {
using Words = const std::vector<std::string>&;

// Changes the components of a class in the player's vehicle or, if that has none, in the whole scene.
std::string Set(Words words) {
    const auto vehicle = BattleController::MyVehicle();
    if (!vehicle || !vehicle->IsAvailable()) return "the player's vehicle isn't in play";
    const auto isOther = [kind = ClassInfo::Find(words[0])](const auto& one) { return !kind || !one->Class().Is(*kind); };
    auto found = vehicle->object.GetBelow<Component>(HiddenToo);
    std::erase_if(found, isOther);
    if (found.empty()) std::erase_if(found = Scenes::FindAll<Component>(HiddenToo), isOther);
    if (found.empty()) Log::Error("set: there is no component '" + words[0] + "'");
    // In a scene, a line changes a component that its object already has. An object with an empty name is the parent itself.
    for (const auto& one : found) Templates::Build("set " + words[0], "\"\" : " + words[0] + " " + words[1], &one->object);
    return {};
}

// Plays a file for each vehicle that the player gets, and whenever the file is saved. It is never done, so it is called in each frame.
std::string Follow(Words words) {
    static std::filesystem::file_time_type played;
    static std::optional<InputScript> script;
    static double begun;
    if (!BattleController::MyVehicle()) {
        played = {};
        return "the player has no vehicle";
    }
    std::error_code missing;  // set while an editor replaces the file
    const auto saved = last_write_time(std::filesystem::path(words[0]), missing);
    if (!missing && std::exchange(played, saved) != saved) {
        if (script && !script->Done()) RawInput::ReleaseEverything();  // the keys that it holds
        script.emplace(Files::Read(words[0]).value_or(""), words[0], DesignerVerbs());
        begun = Now::realTime;
    }
    if (script) script->Play(Now::realTime - begun);
    return "the player goes on";
}

struct Lines : Line {
    void AddTo(DrawList&, ParticleBatch& particles) override {
        const View view = Camera::Main()->View();
        const Vec3 eye = view.camera.position;
        const float near = 2 * view.things.reach + 2;  // any nearer, a line would fade as smoke does
        const auto draw = [&](Vec3 from, Vec3 to, unsigned colour, bool isOnTop = true) {
            std::vector<ParticleBatch::StripPoint> points;
            const float pieces = std::ceil(Distance(from, to) / 5);  // each as broad as its distance requires
            for (float i = 0; i <= pieces; ++i) {
                const Vec3 at = Lerp(from, to, i / pieces);
                // Moved towards the eye, a line looks the same, but fewer things hide it.
                const float distance = Distance(eye, at), share = isOnTop ? std::min(near / distance, 0.99f) : 0.99f;
                points.push_back({Lerp(eye, at, share), view.HalfHeightAt(distance * share) * 0.006f, PackedColour::From(FromHex(colour))});
            }
            particles.Strip(Texture::White(), points);
        };
        for (const auto* part : Physics::World().SphereOverlap(eye, /*radius=*/300, ~Layers::Bit(Layers::Named("Terrain")))) {
            const Pose shown = part->component->object.World() * Pose{part->component->centre}, place{shown.position, shown.rotation};
            const auto [points, corners] = part->Shape().Outside();
            for (size_t i = 0; i < corners.size(); ++i) {
                const auto corner = [&](size_t next) { return place.Point(points[corners[i - i % 3 + (i + next) % 3]]); };
                const Vec3 from = corner(0), to = corner(1), third = corner(2);
                const bool isAcrossFace = Distance(from, to) > std::max(Distance(from, third), Distance(to, third));
                if (!isAcrossFace) draw(from, to, part->Trigger() ? 0x4080FF : 0x40FF40, /*isOnTop=*/false);
            }
        }
        for (const auto& [id, vehicle] : BattleController::allVehicles) {
            if (!vehicle || !vehicle->IsAvailable()) continue;
            if (const auto gun = vehicle->ShotPoint()) {
                const Vec3 muzzle = gun->Position(), reach = muzzle + gun->Rotation().Forward() * vehicle->MaxAimDistance();
                const auto hit = Physics::Line(muzzle, reach, vehicle->HitMask(), Physics::Triggers::Ignored);
                draw(muzzle, hit ? hit.point : reach, 0xFFFF00);
                if (vehicle->TargetAimed()) draw(muzzle, vehicle->TargetPosition(), 0xFF0000);
            }
            if (const auto brain = BotAI::Of(vehicle)) {
                draw(vehicle->object.Position(), brain->PositionToMove, 0xFFFFFF);
                const auto way = brain.As<PathBotAI>() ? brain.As<PathBotAI>()->Path.corners : std::vector<Vec3>();
                for (size_t i = 1; i < way.size(); ++i) draw(way[i - 1], way[i], 0xFF00FF);
            }
        }
    }
};

std::string DrawLines(Words words) {
    for (const auto& lines : Scenes::FindAll<Lines>()) lines->object.Destroy();
    if (words[0] == "on") SceneObject::Create("Lines")->Add<Lines>();
    return {};
}
}

InputScript::Verbs DesignerVerbs() {
    static ScriptVerbs engineVerbs;
    InputScript::Verbs verbs = {{"set", {2, Set}}, {"follow", {1, Follow}}, {"lines", {1, DrawLines}}};
    verbs.merge(GameScriptVerbs());
    verbs.merge(engineVerbs.All());
    return verbs;
}
