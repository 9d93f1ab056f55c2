#pragma once
#include <cstdlib>
#include <filesystem>
#include <stdexcept>
#include <string>

// A new folder with a unique name, however many tests run at once. It is removed after the test.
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
