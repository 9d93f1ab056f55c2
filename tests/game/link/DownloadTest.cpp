/*
 * Checks how bundles get from a host onto the device and what happens when the host, the
 * connection or the disk fails. BundleHost runs a small web server on a thread of its own. A test
 * publishes bundles with a manifest and a list of sizes, runs a downloader or the manager, then
 * compares what was asked for and how many files the device holds. ContentBundleCacher fills the
 * cache, ContentBundleManager loads from it or from the host, and ContentBundleDownloader keeps a
 * mirror of the host in a folder.
 */
#include <signal.h>
#include <sys/resource.h>

#include <algorithm>
#include <random>
#include <set>

#include "engine/content/BundleWriter.h"
#include "engine/content/ContentManifest.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/web/BundleCache.h"
#include "game/link/bundles/ContentBundleCacher.h"
#include "game/link/bundles/ContentBundleManager.h"
#include "game/spare/ContentBundleDownloader.h"
#include "harness/TemporaryFolder.h"
#include "tests/game/link/TestServer.h"

using namespace ContentBundles;
namespace fs = std::filesystem;

namespace {
// A host of bundles, each with one text.
struct BundleHost : testing::Test {
    const TemporaryFolder own;
    const fs::path& folder = own.path;
    Log::Record log;

    BundleHost() {
        // The device writes below this folder alone, apart from the files that the tests put
        // elsewhere, so FilesOnDevice can find leftovers by counting.
        Device::DataFolder(folder / "player");
        http.set_keep_alive_max_count(1);  // so that it stops without waiting for open connections
        http.Get("/Linux/(.*)",
                 [this](const httplib::Request& in, httplib::Response& out) { Answer(in.matches[1], in.get_header_value("Range"), out); });
        // The system picks a free port, so several runs don't get in each other's way. Binding
        // comes before the thread starts, because the address must be known here.
        ContentBundleManager::SetSourceContentBundleURL("http://127.0.0.1:" + std::to_string(http.bind_to_any_port("127.0.0.1")));
        thread = std::thread([this] { http.listen_after_bind(); });
        while (!http.is_running()) std::this_thread::yield();
    }
    // The order matters. The scene's objects go first, while the host can still answer them. Then
    // stop makes the listening end, and join waits for it, because the thread uses members that
    // are destroyed after this body.
    ~BundleHost() override {
        Frame::DestroyEverything();
        http.stop();
        thread.join();
    }

    // Returns the bytes of a bundle, and its hash if asked. Each call overwrites the same file,
    // which lies outside the player's folder and so isn't counted there.
    std::string Packed(std::vector<AssetToPack> assets, ContentHash* hash = nullptr) const {
        const ContentHash made = WriteBundle(folder / "packed", std::move(assets));
        if (hash) *hash = made;
        return *Files::Read(folder / "packed");
    }
    // Replaces the manifest and the list of sizes as a whole. A bundle from an earlier call that
    // is missing here is no longer listed, though its bytes are still served.
    void Publish(const std::map<std::string, std::string>& texts) {
        ContentManifest manifest;
        Json sizes = Json::object();
        for (const auto& [name, text] : texts) {
            ContentHash hash;
            const std::string bytes = Packed({{"Text", "txt", text}}, &hash);
            Serve(name, bytes);
            manifest.bundles.push_back({name, hash, {}});
            sizes[name]["size"] = bytes.size();
        }
        Serve("Linux", Packed({{"manifest", "json", manifest.Json()}}));
        Serve("Linux.json", sizes.dump());
    }
    // Returns what was served under that name before. An empty text means "not found".
    std::string Serve(const std::string& name, std::string bytes, bool breaksOff = false) {
        std::lock_guard lock(mutex);
        // Each call sets this anew, so at most one file breaks off, and serving anything
        // afterwards ends it.
        breakingOff = breaksOff ? name : "";
        return std::exchange(files[name], std::move(bytes));
    }
    // Hands over the names asked for since the last call and forgets them. The set is sorted, so
    // the order of requests doesn't matter, but repeated ones count.
    std::multiset<std::string> TakeAsked() {
        std::lock_guard lock(mutex);
        return std::exchange(asked, {});
    }

    template <class T>
    Ref<T> Fetched() {
        const auto downloader = SceneObject::Create("Downloader")->Add<T>();
        EXPECT_TRUE(Await([&] { return downloader->IsDone() || downloader->HasFailed(); }));
        return downloader;
    }
    template <class T>
    T Wait(Task<T> task) {
        EXPECT_TRUE(Await([&] { return !task.Running(); }));
        return task.Result();
    }
    // Counts every regular file below the folder, so a partial download left behind would show,
    // too.
    int FilesOnDevice() const {
        const fs::recursive_directory_iterator all(folder / "player");
        return int(std::count_if(begin(all), end(all), [](auto& entry) { return entry.is_regular_file(); }));
    }

private:
    // Runs on the server's threads. A request for a part is noted with its range, such as "a
    // bytes=500-".
    void Answer(const std::string& name, const std::string& range, httplib::Response& out) {
        std::lock_guard lock(mutex);
        asked.insert(range.empty() ? name : name + " " + range);
        // An unknown name gets an empty entry here and is then treated like a file that was taken
        // away.
        const std::string bytes = files[name];
        if (bytes.empty()) {
            out.status = 404;
            return out.set_content("<html>", "text/html");
        }
        if (name != breakingOff) return out.set_content(bytes, "application/octet-stream");
        // Announces the full size but sends just the first half. The comma discards the result of
        // write and returns false, on which httplib drops the connection.
        out.set_content_provider(bytes.size(), "application/octet-stream", [bytes](size_t, size_t, httplib::DataSink& sink) {
            return sink.write(bytes.data(), bytes.size() / 2), false;
        });
    }

    httplib::Server http;
    std::thread thread;
    // Guards files, breakingOff and asked, which the test and the server's threads both use.
    std::mutex mutex;
    std::map<std::string, std::string> files;
    std::string breakingOff;
    std::multiset<std::string> asked;
};
using Names = std::multiset<std::string>;
}

TEST_F(BundleHost, OnlyWhatIsNewIsFetchedIntoTheCache) {
    Publish({{"a", "one"}, {"deep/b", "two"}});
    const auto first = Fetched<ContentBundleCacher>();
    // The size that was announced is the size that the cache now takes up.
    EXPECT_EQ(first->LoadingBytesFull(), BundleCache::SpaceOccupied());
    EXPECT_EQ(first->LoadingBytes(), first->LoadingBytesFull());
    EXPECT_EQ(TakeAsked(), (Names{"Linux", "Linux.json", "a", "deep/b"}));

    // The text of "a" is the same, so its hash is too, and only deep/b has to be fetched.
    Publish({{"a", "one"}, {"deep/b", "three"}});
    EXPECT_TRUE(Fetched<ContentBundleCacher>()->IsLoading());  // stays true at the end, because there was something to fetch
    EXPECT_EQ(TakeAsked(), (Names{"Linux", "Linux.json", "deep/b"}));
    EXPECT_EQ(FilesOnDevice(), 2) << "the older version is gone";

    ASSERT_TRUE(Wait(ContentBundleManager::Initialize()));
    EXPECT_EQ(Wait(ContentBundleManager::LoadTextAsync("deep/b", "Text")), "three");
    // The manager asked for the manifest alone. The text came from the cache that the cacher had
    // filled.
    EXPECT_EQ(TakeAsked(), Names{"Linux"});

    // Files that are damaged on the device are fetched again.
    for (const auto& file : fs::directory_iterator(BundleCache::Folder())) fs::resize_file(file, 10);
    // Files cut to 10 bytes can't be opened, and the load must turn to the host instead of
    // failing.
    EXPECT_EQ(Wait(ContentBundleManager::LoadTextAsync("a", "Text")), "one");
}

TEST_F(BundleHost, WhatIsInstalledIsNotFetchedUnlessItIsDamaged) {
    // Four cases: "a" isn't installed, deep/b is installed as published, "c" is an older one and
    // "d" is damaged. All but deep/b must be fetched.
    Publish({{"a", "one"}, {"deep/b", "two"}, {"c", "three"}, {"d", "four"}});
    Device::ContentFolder(folder / "installed");
    const fs::path installed = Device::ContentFolder() / "Linux";
    fs::create_directories(installed / "deep");
    const auto install = [&](const char* name, const std::string& bytes) { std::ofstream(installed / name) << bytes; };
    // Works because equal assets are packed into equal bytes, and so have the hash that the
    // manifest names.
    install("deep/b", Packed({{"Text", "txt", "two"}}));
    install("c", Packed({{"Text", "txt", "an older text"}}));
    std::string damaged = Packed({{"Text", "txt", "four"}});
    // One flipped bit leaves the size as it was, so only a check of the contents can find it.
    damaged.back() ^= 1;
    install("d", damaged);

    Fetched<ContentBundleCacher>();
    EXPECT_EQ(TakeAsked(), (Names{"Linux", "Linux.json", "a", "c", "d"}));
    EXPECT_EQ(FilesOnDevice(), 4) << "what was installed is copied into the cache, too";
}

// Bundles need the resources that they were packed with. The installed manifest tells which ones this game has; the host's
// manifest names the empty hash.
TEST_F(BundleHost, BundlesOfAnotherVersionStayThere) {
    Publish({{"a", "one"}});
    Device::ContentFolder(folder / "installed");
    fs::create_directories(Device::ContentFolder() / "Linux");
    // The first hash differs from the host's, so that start must not finish. The second is the
    // empty one, which matches.
    for (const ContentHash resources : {ContentHash(1, 2), ContentHash()}) {
        const std::string list = Packed({{"manifest", "json", ContentManifest{{}, resources}.Json()}});
        std::ofstream(Device::ContentFolder() / "Linux/Linux") << list;
        EXPECT_EQ(Fetched<ContentBundleCacher>()->IsDone(), resources == ContentHash());
    }
    // The first start stops after the manifest and the list of sizes. The second one goes on to
    // fetch "a".
    EXPECT_EQ(TakeAsked(), (Names{"Linux", "Linux.json", "Linux", "Linux.json", "a"}));
}

TEST_F(BundleHost, ABadDownloadNeverStaysAndIsTriedAgain) {
    Publish({{"a", "the right text"}});
    // Takes the right bytes away and keeps them for later. From here on, the host answers "not
    // found".
    const std::string right = Serve("a", "");
    std::string flipped = right;
    flipped.back() ^= 1;
    // In turn: not found, an error page sent as if it were the file, a well-formed bundle with
    // another hash, one flipped bit, and one byte too few.
    const std::string faults[] = {"", "<html>", Packed({{"Text", "txt", "another"}}), flipped, right.substr(0, right.size() - 1)};

    // A single cacher goes through all the faults. The first fault is what the host serves
    // already, so it doesn't matter how early the cacher asks.
    const auto cacher = SceneObject::Create("Cacher")->Add<ContentBundleCacher>();
    int tries = 0;
    for (const std::string& bytes : faults) {
        Serve("a", bytes);
        StepFrame(1);  // the pause after a failure
        ++tries;
        ASSERT_TRUE(Await([&] { return cacher->MostFailedTries() == tries; })) << tries;
        // Each kind of bad download has to be removed before the next try, not just at the end.
        EXPECT_EQ(FilesOnDevice(), 0) << tries;
    }
    Serve("a", right);
    StepFrame(1);
    EXPECT_TRUE(Await([&] { return cacher->IsDone(); }));
    EXPECT_EQ(FilesOnDevice(), 1);
}

TEST_F(BundleHost, TheNextStartFetchesTheRestOfWhatHasBrokenOff) {
    Publish({{"a", std::string(10000, 'a')}});
    // The size of the packed bundle counts below, not the 10000 letters.
    const std::string whole = Serve("a", "");
    // If the first half was damaged, the rest doesn't fit it, and everything is fetched again.
    for (const std::string& first : {whole, std::string(whole.size(), '?')}) {
        Serve("a", first, /*breaksOff=*/true);
        const auto start = SceneObject::Create("Start");
        const auto cacher = start->Add<ContentBundleCacher>();
        ASSERT_TRUE(Await([&] { return cacher->MostFailedTries() == 1; }));
        // Ends this cacher before its own next try, which would otherwise fetch the rest. The
        // frame after it lets the destruction take effect.
        start->Destroy();
        StepFrame();

        // Also ends the breaking off, as breaksOff is false unless given.
        Serve("a", whole);
        TakeAsked();
        Fetched<ContentBundleCacher>();
        // Half of the file was kept, so the next start asks from there to the end. With a packed
        // size of 301 bytes, that is "a bytes=150-".
        EXPECT_EQ(TakeAsked().count("a bytes=" + std::to_string(whole.size() / 2) + "-"), 1u);
        EXPECT_EQ(FilesOnDevice(), 1);
        // Empties the cache, or the second round would find the bundle there and fetch nothing.
        BundleCache::Clear();
    }
}

TEST_F(BundleHost, NothingStaysOfWhatTheDeviceHasNoRoomFor) {
    // Instead of filling the disk, this lets no file grow beyond 50,000 bytes. Random letters can't be packed into so few.
    std::string noise(200000, ' ');
    // A random letter out of 26 holds about 4.7 bits, so 200000 of them need some 117000 bytes,
    // far more than the limit. The generator has a fixed seed, so each run has the same noise.
    for (std::minstd_rand chance; char& letter : noise) letter = char('a' + chance() % 26);
    Publish({{"a", noise}});
    // By default this signal ends the process when a file would grow past the limit. Ignored, it
    // lets the write fail with an error that the code can handle.
    signal(SIGXFSZ, SIG_IGN);
    rlimit whole{};
    getrlimit(RLIMIT_FSIZE, &whole);
    // Only the soft limit is lowered. The hard one stays, because an ordinary process couldn't
    // raise it again afterwards.
    const rlimit little{50000, whole.rlim_max};
    // The limit holds for the whole process, so the bundle had to be packed and published before.
    setrlimit(RLIMIT_FSIZE, &little);
    const auto cacher = SceneObject::Create("Cacher")->Add<ContentBundleCacher>();
    ASSERT_TRUE(Await([&] { return cacher->MostFailedTries() == 1; }));
    EXPECT_EQ(FilesOnDevice(), 0);

    setrlimit(RLIMIT_FSIZE, &whole);
    // Lets the pause after the failure pass. The same cacher then succeeds, now that there is
    // room.
    StepFrame(1);
    EXPECT_TRUE(Await([&] { return cacher->IsDone(); }));
}

TEST_F(BundleHost, TheManagerChoosesVariantsAndRemembersFailures) {
    Publish({{"map.hd", "fine"}, {"map.sd", "coarse"}, {"gone", "x"}, {"moved", "far"}});
    // Still listed in the manifest, but no longer served.
    Serve("gone", "");
    // The inner call takes the bytes away from the usual place and returns them for the new one.
    Serve("other/moved", Serve("moved", ""));
    ContentBundleManager::overrideBaseDownloadingURL.push_back([](const std::string& name) {
        // Names another address for this bundle alone. For the rest, nullopt leaves the usual one
        // in use.
        return name == "moved" ? std::optional(ContentBundleManager::BaseDownloadingURL + "other") : std::nullopt;
    });
    ASSERT_TRUE(Wait(ContentBundleManager::Initialize()));
    EXPECT_EQ(Wait(ContentBundleManager::LoadTextAsync("moved", "Text")), "far");

    // No variant is active yet, so the first one that fits is taken, with a warning.
    EXPECT_EQ(ContentBundleManager::RemapVariantName("map"), "map.hd");
    EXPECT_TRUE(log.Has(Log::Level::Warning, "no matching active variant: map.hd"));
    // The order is the preference: both variants exist, and "sd" comes first.
    ContentBundleManager::ActiveVariants = {"sd", "hd"};
    EXPECT_EQ(Wait(ContentBundleManager::LoadTextAsync("map", "Text")), "coarse");

    // The second attempt fails from memory, with the same error but without asking the host. The
    // log is a new one each time, so the error of the first attempt can't stand in for that of the
    // second.
    for (int i = 0; i < 2; ++i) {
        const Log::Record itsLog;
        EXPECT_FALSE(Wait(ContentBundleManager::LoadTextAsync("gone", "Text")));
        EXPECT_TRUE(itsLog.Has(Log::Level::Error, "Failed downloading bundle gone from http://"));
    }
    EXPECT_EQ(TakeAsked().count("gone"), 1u);
}

TEST_F(BundleHost, WarmingTheCacheFetchesAllThatItLacksAndEndsThoughOneFails) {
    Publish({{"a", "one"}, {"gone", "x"}, {"map.hd", "fine"}, {"map.sd", "coarse"}});
    Serve("gone", "");
    ASSERT_TRUE(Wait(ContentBundleManager::Initialize()));
    // Puts "a" into the cache beforehand, so that the warming has something to skip.
    Wait(ContentBundleManager::LoadTextAsync("a", "Text"));
    TakeAsked();

    const auto warming = ContentBundleManager::CachingBundles();
    ASSERT_TRUE(Await([&] { return !warming.Running(); }));
    EXPECT_TRUE(log.Has(Log::Level::Error, "Failed downloading bundle gone"));
    // Both variants of the map are fetched, not just the one that would be chosen, and "gone"
    // doesn't keep the others from coming.
    EXPECT_EQ(TakeAsked(), (Names{"gone", "map.hd", "map.sd"}));
    // The bundle "a" from before and the two variants. The failed one leaves nothing.
    EXPECT_EQ(FilesOnDevice(), 3);
}

TEST_F(BundleHost, TheMirrorFollowsTheHostAndServesWithoutIt) {
    // Nothing is published yet, so there is neither a manifest on the host nor a mirror to fall
    // back on.
    EXPECT_TRUE(Fetched<ContentBundleDownloader>()->HasFailed());
    EXPECT_TRUE(log.Has(Log::Level::Error, "404 Not Found"));
    EXPECT_TRUE(log.Has(Log::Level::Error, "Can't download game assets."));  // the message, which has no window here
    Publish({{"a", "one"}, {"deep/b", "two"}});
    const fs::path mirror = Fetched<ContentBundleDownloader>()->AssetsPath() / "Linux";
    EXPECT_EQ(FilesOnDevice(), 4);  // the manifest, its list of sizes and the two bundles
    // The mirror already matches the host, so there was nothing to load.
    EXPECT_FALSE(Fetched<ContentBundleDownloader>()->IsLoading());

    // A file of the wrong size is fetched again.
    std::ofstream(mirror / "a", std::ios::app) << "more";
    // Forgets the requests of the earlier starts, so that only those of the next one are compared.
    TakeAsked();
    Fetched<ContentBundleDownloader>();
    EXPECT_TRUE(log.Has(Log::Level::Warning, "Loaded bundle size not equal required in JSON manifest: 'a'"));
    EXPECT_EQ(TakeAsked(), (Names{"Linux", "Linux", "Linux.json", "Linux.json", "a"})) << "the manifest is read first, and fetched last";

    // A bundle that the host has dropped goes, from the manifest too. An error page in place of the list of sizes does no harm.
    Publish({{"a", "one"}});
    // Has to follow Publish, which has just served a new list of sizes.
    Serve("Linux.json", "");
    Fetched<ContentBundleDownloader>();
    EXPECT_EQ(FilesOnDevice(), 2);  // the manifest and "a"

    // A manifest that leads out of the folder is ignored, and the files on the device stay in use.
    Publish({{"../../escaped", "x"}});
    // The start still ends well, because the mirror from before can be used.
    EXPECT_TRUE(Fetched<ContentBundleDownloader>()->IsDone());
    EXPECT_TRUE(log.Has(Log::Level::Error, "is not a valid content bundle."));
    EXPECT_EQ(FilesOnDevice(), 2);
}
