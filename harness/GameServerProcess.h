#pragma once
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <filesystem>
#include <stdexcept>

// The game server as a process of its own, on a free port.
struct GameServerProcess {
    // `content` is the folder with its catalogues. By default, these are the ones that players get.
    explicit GameServerProcess(const std::filesystem::path& data, const char* content = nullptr) {
        int output[2];
        if (pipe(output)) throw std::runtime_error("no pipe");
        process = fork();
        if (!process) {
            dup2(output[1], 1);
            execl(GAMESERVER, GAMESERVER, "--port", "0", "--data", data.c_str(), "--content", content ? content : PACKED_CONTENT, nullptr);
            _exit(127);
        }
        close(output[1]);
        FILE* lines = fdopen(output[0], "r");
        if (std::fscanf(lines, "gameserver ready at http://127.0.0.1:%d", &port) != 1)
            throw std::runtime_error("the game server doesn't start");
        std::fclose(lines);  // the server doesn't mind that nobody reads its later output
    }
    int End(int signal) {
        int status = 0;
        kill(process, signal);
        waitpid(process, &status, 0);
        process = 0;
        return status;
    }
    ~GameServerProcess() {
        if (process) End(SIGKILL);
    }
    pid_t process;
    int port = 0;
};
