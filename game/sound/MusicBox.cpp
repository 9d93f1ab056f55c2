#include "game/sound/MusicBox.h"

#include "engine/data/SceneClass.h"
#include "engine/objects/Scenes.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/link/bundles/ContentBundleManager.h"
#include "game/link/catalogue/MapId.h"
#include "game/link/profile/DeviceSettings.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/options/GameData.h"
#include "game/options/Interface.h"

SCENE_CLASS(MusicBox, Component, allTracksJson, volumeRatio)

void MusicBox::WhenWoken() {
    if (instance) {
        DT::LogWarning("MusicBox: a second instance is deleted in scene {0}", Scenes::ActiveName());
        return object.Destroy();
    }
    instance = this;
    object.KeepAcrossScenes();
    audioSource = object.Get<AudioSource>();
    if (!audioSource) audioSource = object.Add<AudioSource>();
    audioSource->playWhenShown = audioSource->loop = false;

    DeserializeAllTracks();
    Scenes::activeChanged += {this, &MusicBox::OnActiveSceneChanged};
    Dispatcher::Subscribe(EventId::AfterHangarInit, this, &MusicBox::OnAfterHangarInit);
}

void MusicBox::DeserializeAllTracks() {
    try {
        const auto table = Json::parse(allTracksJson);
        for (const auto& [edition, maps] : table.items())
            for (const auto& [map, tracks] : maps.items())
                for (const Json& track : tracks)
                    allTracks[std::stoi(edition)][std::stoi(map)].push_back(track.is_string() ? track.get<std::string>() : track.dump());
    } catch (const std::exception& error) {
        DT::LogError("Cant Deserialize tracks string {0}! Error = {1}.", allTracksJson, error.what());
    }
}

// A hangar is announced twice: as the new scene, and when its menu is ready. Only one of them starts its music.
void MusicBox::OnActiveSceneChanged() {
    if (GameData::IsHangarScene()) alreadyStarted = true;
    StartMusicLoading();
}

void MusicBox::OnAfterHangarInit() {
    if (!std::exchange(alreadyStarted, false)) StartMusicLoading();
}

std::vector<std::string> MusicBox::LoadMusic() const {
    // A New Year's hangar without a number of its own plays the music of the normal hangar.
    const std::string& scene = Scenes::ActiveName();
    auto map = FromString<MapId>(scene);
    if (!map && scene.ends_with(GameData::NEW_YEAR_SUFFIX))
        map = FromString<MapId>(scene.substr(0, scene.rfind(GameData::NEW_YEAR_SUFFIX)));
    const auto maps = allTracks.find(int(GameData::CurInterface()));
    if (!map || maps == allTracks.end()) return {};
    return CollectionExtensions::GetValueOrDefault(maps->second, int(*map));
}

void MusicBox::StartMusicLoading() {
    // What the previous scene requested is of no use here.
    CancelCalls();
    loading.Stop();
    if (GameData::IsHangarScene() && ProfileInfo::IsBattleTutorial()) return;  // silent until the first battle is over
    currentSceneMusic = LoadMusic();
    PickTrack();
}

void MusicBox::PickTrack() {
    if (currentSceneMusic.empty()) return;
    // Don't repeat the last track if there is another.
    std::string& previous = GameData::IsHangarScene() ? previousInHangar : previousInBattle;
    std::vector<std::string> others = currentSceneMusic;
    if (others.size() > 1) std::erase(others, previous);
    const std::string name = previous = CollectionExtensions::GetRandomItem(others);
    if (name.empty()) return DT::LogError("Empty track for scene {0}", Scenes::ActiveName());
    loading = Run(LoadMusicAsset(name));
}

Routine MusicBox::LoadMusicAsset(std::string currentTrackName) {
    // If the track is missing, it isn't requested again in this scene.
    const auto track =
        co_await ContentBundles::ContentBundleManager::LoadAssetAsync<AudioClip>(HelpTools::GameBundle("music"), currentTrackName);
    if (!track || track->Length() <= 0) {
        DT::LogError("Can't find track {0} in assets bundle {1}!", currentTrackName, ToString(GameData::CurInterface()) + "/Music");
        std::erase(currentSceneMusic, currentTrackName);
        co_return CallAfter(0, &MusicBox::PickTrack);  // when this routine has ended
    }
    isSounding = false;
    audioSource->Stop();
    audioSource->clip = track;
    Volume(DeviceSettings::MusicVolume());
}

float MusicBox::Volume() {
    return instance ? instance->audioSource->volume : 0;
}

void MusicBox::Volume(float value) {
    if (!instance) return;
    value *= instance->volumeRatio;
    if (HelpTools::Approximately(value, 0)) {
        instance->isSounding = false;
        return instance->audioSource->Stop();
    }
    Play();
    instance->audioSource->volume = value;
}

void MusicBox::Play() {
    if (!instance || instance->audioSource->IsPlaying()) return;
    // Without volumeRatio, which Volume applies right after this call. Other callers normally find the music playing already, or muted.
    instance->audioSource->volume = DeviceSettings::MusicVolume();
    instance->audioSource->Play();
    instance->isSounding = instance->audioSource->IsPlaying();
}

// The next track starts when the sound system has finished this one, because the game time of a slow device lags behind.
void MusicBox::EachFrame() {
    if (!isSounding || audioSource->IsPlaying()) return;
    isSounding = false;
    StartMusicLoading();
}

void MusicBox::Stop() {
    if (!instance) return;
    instance->CancelCalls();
    instance->loading.Stop();
    instance->isSounding = false;
    instance->audioSource->Stop();
    instance->audioSource->clip = {};
}

float DeviceSettings::MusicVolume() {
    return CurrentVolumes().music;
}

void DeviceSettings::MusicVolume(float value) {
    CurrentVolumes().music = value;
    MusicBox::Volume(value);
}

void DeviceSettings::LoadVolumes() {
    const Volumes stored = StoredVolumes();
    MusicVolume(stored.music);
    SoundVolume(stored.sound);
}
