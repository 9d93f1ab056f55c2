#include "tests/net/RoomFixture.h"

#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <filesystem>
#include <sstream>
#include <thread>

#include "engine/net/SteadySeconds.h"

static std::string Program() {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path() / "roomserver";
}

ServerProcess::ServerProcess() {
    int ends[2];
    if (pipe(ends) != 0) throw std::runtime_error("no pipe");
    process = fork();
    if (process == 0) {
        prctl(PR_SET_PDEATHSIG, SIGTERM);  // a test that crashes leaves no server behind
        dup2(ends[1], STDOUT_FILENO);
        execl(Program().c_str(), "roomserver", nullptr);  // without a port it takes a free one
        _exit(127);
    }
    close(ends[1]);
    output = ends[0];

    // "roomserver ready at ADDRESS:PORT key KEY"
    std::string line;
    for (char c; read(output, &c, 1) == 1 && c != '\n';) line += c;
    std::istringstream words(line);
    std::string word, place;
    words >> word >> word >> word >> place >> word >> region.key;
    const size_t colon = place.find(':');
    if (colon == std::string::npos) throw std::runtime_error("the room server did not start: " + line);
    region.code = "test";
    region.address = place.substr(0, colon);
    region.port = std::stoi(place.substr(colon + 1));
}

ServerProcess::~ServerProcess() {
    kill(process, SIGINT);
    int status = 0;
    waitpid(process, &status, 0);
    close(output);
    EXPECT_TRUE(WIFEXITED(status) && WEXITSTATUS(status) == 0) << "the room server did not end cleanly";
}

std::string ServerProcess::Listing() const {
    FILE* command = popen((Program() + " --list --port " + std::to_string(region.port)).c_str(), "r");
    std::string text;
    for (int c; (c = std::fgetc(command)) != EOF;) text += char(c);
    pclose(command);
    return text;
}

TestClient::TestClient(const RegionServer& region, const std::string& name) {
    regions = {region};
    applicationId = "tanks";
    playerName = name;
    AddListener(this);
    SetViewListener(this);
}

std::string TestClient::All() const {
    std::string all;
    for (auto& one : heard) all += (all.empty() ? "" : "; ") + one;
    return all;
}

bool Until(std::initializer_list<RealtimeClient*> clients, const std::function<bool()>& condition, double seconds) {
    for (const double end = SteadySeconds() + seconds; SteadySeconds() < end;) {
        for (RealtimeClient* client : clients) client->Update();
        if (condition()) return true;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return false;
}

void EnterLobby(TestClient& client) {
    client.Connect("v1");
    ASSERT_TRUE(Until({&client}, [&] { return client.IsInLobby(); })) << client.All();
}

void Create(TestClient& client, const RoomOptions& options) {
    EnterLobby(client);
    ASSERT_TRUE(client.CreateRoom(options));
    ASSERT_TRUE(Until({&client}, [&] { return client.CurrentRoom(); })) << client.All();
}

void Join(TestClient& client, const std::string& room) {
    EnterLobby(client);
    ASSERT_TRUE(client.JoinRoom(room));
    ASSERT_TRUE(Until({&client}, [&] { return client.CurrentRoom(); })) << client.All();
}
