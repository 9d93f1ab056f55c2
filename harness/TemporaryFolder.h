#pragma once
#include <cstdlib>
#include <filesystem>
#include <stdexcept>
#include <string>

// A new folder that no other test has, however many run at once. It is gone after the test.
struct TemporaryFolder {
    TemporaryFolder() {
        std::string name = std::filesystem::temp_directory_path() / "test-XXXXXX";
        if (!mkdtemp(name.data())) throw std::runtime_error("There can't be a folder " + name);
        path = name;
    }
    TemporaryFolder(const TemporaryFolder&) = delete;
    ~TemporaryFolder() { std::filesystem::remove_all(path); }

    std::filesystem::path path;
};
