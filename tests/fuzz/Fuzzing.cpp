// PROGRAM READER [libFuzzer's options] [files to read again]
#include "tests/fuzz/Fuzzing.h"

#include <sanitizer/common_interface_defs.h>
#include <unistd.h>

#include <fstream>
#include <nlohmann/json.hpp>
#include <random>

extern "C" size_t LLVMFuzzerMutate(uint8_t* data, size_t size, size_t most);

namespace {
using Json = nlohmann::ordered_json;
Reader reader;

void Collect(Json& node, std::vector<Json*>& nodes) {
    nodes.push_back(&node);
    if (node.is_structured())
        for (Json& child : node) Collect(child, nodes);
}

std::string Damaged(std::string bytes) {
    const size_t size = bytes.size();
    bytes.resize(size + 32);
    bytes.resize(LLVMFuzzerMutate(reinterpret_cast<uint8_t*>(bytes.data()), size, bytes.size()));
    return bytes;
}

void DamageOneNode(Json& root, std::minstd_rand& random) {
    static const Json oddities = Json::parse(R"([null, true, false, 0, 1, -1, 2, 7, 1000, 0.5, -0.0, 1e-300, 1e30, -1e300, 2147483647,
        -2147483648, 2147483648, 9223372036854775807, -9223372036854775808, 18446744073709551615, "", "0", "-1", "NaN", "1e99", "{0}{7",
        "../x", "\u0000", [], [[]], [null], {}, {"": {}}])");
    std::vector<Json*> nodes;
    Collect(root, nodes);
    Json& node = *nodes[random() % nodes.size()];
    const auto chance = random() % 8;
    if (chance == 0)
        node = Json(*nodes[random() % nodes.size()]);
    else if (node.is_structured() && !node.empty() && chance < 4)
        node.erase(std::next(node.begin(), random() % node.size()));
    else if (node.is_array() && !node.empty() && chance < 6)
        node.push_back(Json(node[random() % node.size()]));
    else if (node.is_string() && chance < 6)
        node = Damaged(node.get<std::string>());
    else if (node.is_number() && chance < 4)
        node = static_cast<int>(random() % 40) - 4;
    else
        node = oddities[random() % oddities.size()];
}
}

const std::filesystem::path& ScratchFolder() {
    static const struct Folder {
        std::filesystem::path path = "/dev/shm/fuzz-" + std::to_string(getpid());
        Folder() { create_directories(path / "examples"); }
        ~Folder() { remove_all(path); }
    } folder;
    return folder.path;
}

extern "C" int LLVMFuzzerInitialize(int* count, char*** words) {
    const auto chosen = *count > 1 ? readers.find((*words)[1]) : readers.end();
    if (chosen == readers.end()) {
        for (const auto& [name, make] : readers)
            std::fprintf(stderr, "%s %s [-runs=N] [-max_total_time=S] [FILE...]\n", **words, name.c_str());
        std::exit(2);
    }
    reader = chosen->second();

    // Without files to read again it starts from the examples, and what the readers log is left out.
    static std::string examples = ScratchFolder() / "examples";
    static std::vector<const char*> options = {**words,          "-timeout=60",          "-len_control=100",
                                               "-print_funcs=0", "-print_final_stats=1", "-detect_leaks=0"};
    if (std::all_of(*words + 2, *words + *count, [](const char* word) { return word[0] == '-'; })) {
        for (size_t i = 0; i < reader.examples.size(); ++i) std::ofstream(examples + "/" + std::to_string(i)) << reader.examples[i];
        options.insert(options.end(), {"-close_fd_mask=3", "-reload=0", examples.c_str()});
    }
    options.insert(options.end(), *words + 2, *words + *count);
    *count = static_cast<int>(options.size());
    *words = const_cast<char**>(options.data());
    return 0;
}

extern "C" size_t LLVMFuzzerCustomMutator(uint8_t* data, size_t size, size_t most, unsigned seed) {
    std::minstd_rand random(seed);
    if (!reader.isJson || random() % 8 == 0) return LLVMFuzzerMutate(data, size, most);
    Json json = Json::parse(data, data + size, nullptr, false);
    if (json.is_discarded()) return LLVMFuzzerMutate(data, size, most);
    DamageOneNode(json, random);
    return json.dump(-1, ' ', false, Json::error_handler_t::replace).copy(reinterpret_cast<char*>(data), most);
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) try {
    reader.read({reinterpret_cast<const char*>(data), size});
    return 0;
} catch (const std::exception& error) {
    __sanitizer_report_error_summary(error.what());  // the usual output is closed
    std::abort();
}

// Deep stacks of every allocation and a large quarantine cost two thirds of the speed.
extern "C" const char* __asan_default_options() {
    return "malloc_context_size=3:quarantine_size_mb=16";
}
