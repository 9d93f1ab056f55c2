#pragma once

#include <filesystem>
#include <string>

// Small values that are kept between runs. A value can be read as soon as it is set; Flush() writes all of them to the disk.
namespace Preferences {
// Until a file is opened, values are in memory only. A damaged file is logged, kept under another name, and replaced by the spare copy
// beside it. Without a spare copy, the defaults apply.
void Open(std::filesystem::path file);

bool Has(const std::string& key);
void Delete(const std::string& key);

// A value of another type counts as absent, except that an int can be read as a float.
int GetInt(const std::string& key, int fallback = 0);
float GetFloat(const std::string& key, float fallback = 0);
std::string GetText(const std::string& key, const std::string& fallback = {});

void SetInt(const std::string& key, int value);
void SetFloat(const std::string& key, float value);
void SetText(const std::string& key, std::string value);

// False if the values couldn't be written. They stay in memory, and `failure` says why.
bool Flush(std::string* failure = nullptr);
}
