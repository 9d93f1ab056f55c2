// What a delivery costs the room server, with rooms of ten players who send as much as in a battle:
//     rooms [players] [seconds]
// On a busy machine, only the processor time of each delivery counts. The delays mean something only if the server hardly waited
// for a processor.
#include <fcntl.h>
#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <string>
#include <vector>

namespace {
const std::string folder = std::filesystem::read_symlink("/proc/self/exe").parent_path();

struct Usage {
    double ran = 0, waited = 0;  // seconds
};
Usage UsageOf(int process) {
    Usage usage;
    std::ifstream("/proc/" + std::to_string(process) + "/schedstat") >> usage.ran >> usage.waited;
    return {usage.ran / 1e9, usage.waited / 1e9};
}
}

int main(int count, char** arguments) {
    // More than 500 players are divided among four processes, because each has only one thread.
    const int players = count > 1 ? std::atoi(arguments[1]) : 1000, processes = players > 500 ? 4 : 1;
    const double seconds = count > 2 ? std::atof(arguments[2]) : 15;

    // 1. The server, whose first line of output gives its address.
    int ends[2];
    if (pipe(ends) != 0) return 1;
    const int server = fork();
    if (server == 0) {
        prctl(PR_SET_PDEATHSIG, SIGTERM);  // it ends with this program, however that ends
        dup2(ends[1], STDOUT_FILENO);
        execl((folder + "/roomserver").c_str(), "roomserver", nullptr);
        _exit(127);
    }
    close(ends[1]);  // otherwise the wait for its line never ends if it can't start
    char address[64], key[80];
    FILE* output = fdopen(ends[0], "r");
    if (std::fscanf(output, "roomserver ready at %63s key %79s", address, key) != 2) return 1;

    // 2. The players. They begin together, when the pipe that is their input is closed.
    int start[2];
    if (pipe2(start, O_CLOEXEC) != 0 || dup2(start[0], STDIN_FILENO) < 0) return 1;
    std::vector<FILE*> fillers;
    for (int i = 0; i < processes; ++i) {
        const std::string command = folder + "/roomplayers --wait yes --at " + address + " --key " + key + " --players " +
                                    std::to_string(players / processes / 10 * 10 /* whole rooms */) + " --seconds " +
                                    std::to_string(seconds);
        fillers.push_back(popen(command.c_str(), "r"));
    }
    char line[256];
    for (FILE* filler : fillers) {
        do {
            if (!std::fgets(line, sizeof line, filler)) return 1;  // it has printed the reason
        } while (!std::strstr(line, "are in"));
    }
    const Usage before = UsageOf(server);
    close(start[1]);

    // 3. What they print at the end.
    double deliveries = 0;
    for (FILE* filler : fillers) {
        while (std::fgets(line, sizeof line, filler)) {
            double some = 0;
            if (std::sscanf(line, "states: %lf", &some) == 1 || std::sscanf(line, "events: %lf", &some) == 1) deliveries += some;
            std::printf("    %s", line);
        }
        pclose(filler);
    }
    const Usage after = UsageOf(server);
    int status = 0;
    kill(server, SIGTERM);
    waitpid(server, &status, 0);
    if (!WIFEXITED(status) || WEXITSTATUS(status) != 0) std::printf("the server broke: %d\n", status);

    const double ran = after.ran - before.ran;
    std::printf(
        "%d players: %.0f deliveries, %.2f us of processor time each, %.0f %% of a core; the server waited %.1f s for a processor\n",
        players, deliveries, ran * 1e6 / deliveries, 100 * ran / seconds, after.waited - before.waited);
}
