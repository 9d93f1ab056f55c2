#pragma once
#include <filesystem>
#include <string>

// What differs from one place where the server runs to the next: `settings.json` in the data folder.
// The first start makes the file, with secrets of its own that nobody else knows.
struct Settings {
    std::filesystem::path dataFolder;
    std::string signingKey;  // signs requests and answers; the game gets the same one
    std::string storeKey;    // signs the receipts of the test store
    bool testStore = true;   // the bank's products can be had for nothing: for a server that only its owner plays on
    std::string address = "127.0.0.1";
    std::string realtimeRegion = "Europe";  // the region whose battle rooms the players of this server use
    std::string countryCode = "xx";         // the players' country

    static Settings Load(const std::filesystem::path& dataFolder);
};
