#pragma once

#include <filesystem>
#include <string>

// Small values that outlast the program. What is set can be read at once; Flush() brings it to the disk.
namespace Preferences {
// Until a file is opened, values live in memory only. A damaged file is logged and kept aside; the spare copy beside it
// takes its place, and without that defaults apply.
void Open(std::filesystem::path file);

bool Has(const std::string& key);
void Delete(const std::string& key);

// A value of another kind counts as absent; only an int may be read as a float.
int GetInt(const std::string& key, int fallback = 0);
float GetFloat(const std::string& key, float fallback = 0);
std::string GetText(const std::string& key, const std::string& fallback = {});

void SetInt(const std::string& key, int value);
void SetFloat(const std::string& key, float value);
void SetText(const std::string& key, std::string value);

// False when the device did not take the values: they stay in memory, and `failure` tells why (full, not allowed).
bool Flush(std::string* failure = nullptr);
}
