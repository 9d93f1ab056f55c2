#include "engine/animation/AnimationClip.h"

#include <algorithm>

#include "engine/content/Assets.h"
#include "engine/data/FieldType.h"
#include "engine/device/Log.h"

namespace {
void Add(AnimationClip& clip, const SceneNode& node, const std::string& kind, const std::vector<Setting>& settings,
         const std::string& file) {
    for (const Setting& setting : settings) {
        AnimationClip::Track track{node.name, kind, setting.name, {}};
        static const char* const places[] = {"x", "y", "z", "angleX", "angleY", "angleZ", "scaleX", "scaleY", "scaleZ"};
        if (kind.empty() && std::ranges::find(places, setting.name) == std::end(places))
            throw ContentMistake(file, setting.line, "'" + setting.name + "' can't be animated");
        if (!track.curve.Read(setting.value))
            throw ContentMistake(file, setting.line,
                                 std::string("expected ") + ValueName(&track.curve) + ", found " + setting.value.Describe());
        clip.tracks.push_back(std::move(track));
    }
}
}

Shared<AnimationClip> AnimationClip::Read(const std::string& file, std::string_view text) {
    auto clip = Shared<AnimationClip>::Make();
    const SceneText scene = SceneText::Read(file, text);
    if (scene.roots.size() != 1) throw ContentMistake(file, 1, "expected one clip with its objects below it");
    const SceneNode& root = scene.roots.front();
    clip->name = root.name;

    for (const SceneNode& node : root.children) {
        Add(*clip, node, "", node.settings, file);
        for (const ScenePart& part : node.parts) Add(*clip, node, part.kind, part.settings, file);
    }
    for (const Track& track : clip->tracks) clip->length = std::max(clip->length, track.curve.Length());
    for (const Setting& setting : root.settings) {
        double seconds;
        if (setting.name == "length" && ReadNumber(seconds, setting.value) && seconds > 0)
            clip->length = float(seconds);
        else if (setting.name == "loop" && (setting.value.text == "yes" || setting.value.text == "no"))
            clip->loop = setting.value.text == "yes";
        else
            throw ContentMistake(file, setting.line, "a clip has length=seconds and loop=yes or no");
    }
    return clip;
}

Shared<AnimationClip> AnimationClip::Load(const std::string& name) {
    static AssetCache<AnimationClip> cache;
    return cache.Get(name, [&] {
        try {
            if (const auto found = Assets::Read(name, "animation")) return Read(found->file, found->bytes).Pointer();
            Log::Error("There is no animation '" + name + "'");
        } catch (const std::exception& error) {
            Log::Error(error.what());
        }
        return std::make_shared<AnimationClip>();
    });
}
