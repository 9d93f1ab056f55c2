// PROGRAM READER [--unguided] [libFuzzer's options] [files to read again]
#include "tests/fuzz/Fuzzing.h"

#include <sanitizer/common_interface_defs.h>
#include <unistd.h>

#include <algorithm>
#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <fstream>

namespace {
Reader reader;
bool isGuided = true;

// libFuzzer forgets an example that covered nothing new when it first came. In another state of the reader it may, so it comes again.
std::string NextGuided(std::string input, unsigned seed) {
    if (seed % 32 == 0) input = reader.examples[seed / 32 % reader.examples.size()];
    Damage(seed, /*isGuided=*/true).To(input, reader.form);
    return input;
}

// Which branches an input takes may depend on the time or on another thread, and so do all inputs that libFuzzer makes after it. The inputs
// made here are the same in every run: each example in turn, damaged one to three times.
std::string NextUnguided() {
    static unsigned count = 0;
    const size_t examples = reader.examples.size();
    std::string input = reader.examples[count % examples];
    Damage damage(++count, /*isGuided=*/false);
    for (size_t i = 0; i <= count / examples % 3; ++i) damage.To(input, reader.form);
    return input;
}
}

const std::filesystem::path& ScratchFolder() {
    static const struct Folder {
        std::filesystem::path path = "/dev/shm/fuzz-" + std::to_string(getpid());
        Folder() {
            remove_all(path);  // a failed run leaves its folder behind
            create_directories(path / "examples");
        }
        ~Folder() { remove_all(path); }
    } folder;
    return folder.path;
}

extern "C" int LLVMFuzzerInitialize(int* count, char*** words) {
    const auto chosen = *count > 1 ? readers.find((*words)[1]) : readers.end();
    if (chosen == readers.end()) {
        for (const auto& [name, make] : readers)
            std::fprintf(stderr, "%s %s [--unguided] [-runs=N] [-max_total_time=S] [FILE...]\n", **words, name.c_str());
        std::exit(2);
    }
    reader = chosen->second();
    std::vector<std::string_view> given(*words + 2, *words + *count);
    isGuided = std::erase(given, "--unguided") == 0;

    // Inputs may grow to twice the longest example, unguided ones at once. Of two inputs that cover equally much, the quicker one is
    // damaged more often.
    static std::string examples = ScratchFolder() / "examples";
    static std::string longest = "-max_len=" + std::to_string(2 * std::ranges::max(reader.examples, {}, &std::string::size).size());
    static std::vector<const char*> options = {**words,
                                               "-timeout=60",
                                               "-print_funcs=0",
                                               "-print_final_stats=1",
                                               "-detect_leaks=0",
                                               "-entropic_scale_per_exec_time=1",
                                               isGuided ? "-len_control=100" : "-len_control=0"};

    // Unless there are files to read again, it starts from the examples, and the readers' output is closed.
    if (std::ranges::all_of(given, [](std::string_view word) { return word.starts_with('-'); })) {
        for (size_t i = 0; i < reader.examples.size(); ++i) std::ofstream(examples + "/" + std::to_string(i)) << reader.examples[i];
        options.insert(options.end(), {"-close_fd_mask=3", "-reload=0", longest.c_str(), examples.c_str()});
    }
    for (std::string_view word : given) options.push_back(word.data());
    *count = int(options.size());
    *words = const_cast<char**>(options.data());
    return 0;
}

extern "C" size_t LLVMFuzzerCustomMutator(uint8_t* data, size_t size, size_t most, unsigned seed) {
    std::string input = isGuided ? NextGuided({reinterpret_cast<char*>(data), size}, seed) : NextUnguided();
    if (input.empty()) input = " ";  // libFuzzer takes nothing for a failure, and asks again
    return input.copy(reinterpret_cast<char*>(data), most);
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) try {
    reader.read({reinterpret_cast<const char*>(data), size});
    return 0;
} catch (const std::exception& error) {
    __sanitizer_report_error_summary(error.what());  // the usual output is closed
    std::abort();
}

// Recording who has allocated and freed each block, and a large quarantine, would cost two thirds of the speed.
extern "C" const char* __asan_default_options() {
    return "malloc_context_size=0:quarantine_size_mb=8:allocator_release_to_os_interval_ms=-1";
}
