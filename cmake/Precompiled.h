// Headers of libraries only: a change of the game's own headers must never compile everything again.
#include <algorithm>
#include <any>
#include <array>
#include <atomic>
#include <chrono>
#include <cmath>
#include <condition_variable>
#include <coroutine>
#include <cstdint>
#include <cstdio>
#include <cstring>
#include <deque>
#include <exception>
#include <filesystem>
#include <fstream>
#include <functional>
#include <iostream>
#include <limits>
#include <list>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <random>
#include <set>
#include <span>
#include <sstream>
#include <stdexcept>
#include <string>
#include <string_view>
#include <thread>
#include <tuple>
#include <type_traits>
#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <variant>
#include <vector>

#include <nlohmann/json.hpp>

// Compiled here once instead of in every source that reads or writes JSON.
inline std::string CompileJson(std::string_view text) {
    nlohmann::ordered_json json = nlohmann::ordered_json::parse(text), copy = json;
    copy["a"] = json.value("b", 1);
    for (const auto& [key, value] : json.items()) copy[key] = value.is_string() ? value.get<std::string>() : value.dump();
    return copy == json ? "" : copy.dump();
}
