/*
 * Spreads lives over processes, numbered upwards from the seed, each with its own folder. A life
 * in which liveOne() finds nothing loses its folder; another keeps it and prints its find.
 */
#include "tools/runs/chance/LivesByChance.h"

#include "engine/base/Error.h"
#include "engine/base/Text.h"

#include <random>

namespace game {

static std::string temporaryFolder(const std::string& name) {
    // mkdtemp writes the real name over the X's, in this very string.
    std::string folder = std::filesystem::temp_directory_path() / (name + "-XXXXXX");
    if (!mkdtemp(folder.data())) throw Error("no temporary folder: " + folder);
    return folder;
}

LivesByChance::LivesByChance(const RunArguments& arguments, const std::string& option, int count)
    : arguments_(arguments), option_(option), count_(std::max(1, count)),
      seed_(arguments.seed ? arguments.seed : 1 + std::random_device()() % 1'000'000'000),
      isTemporary_(arguments.data.empty()), folder_(isTemporary_ ? temporaryFolder(option) : arguments.data) {
}

// What was found stays.
LivesByChance::~LivesByChance() {
    std::error_code ignored;
    // Plain remove takes only an empty folder; with a life still in it, it fails quietly.
    if (isTemporary_) std::filesystem::remove(folder_, ignored);
}

bool LivesByChance::live() {
    auto ends = Processes::run<bool>(count_, [&](int i) { return live(seed_ + uint64_t(i)); });
    // A process that died without an answer counts as a failure.
    return std::ranges::all_of(ends, [](auto& end) { return end.value_or(false); });
}

bool LivesByChance::live(uint64_t number) const {
    auto folder = folder_ / std::to_string(number);
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    auto find = liveOne(number, folder);
    if (find.empty()) {
        std::filesystem::remove_all(folder);
        return true;
    }
    std::printf("--%s 1 --seed %llu: %s\n", option_.c_str(), static_cast<unsigned long long>(number),
                find.c_str());
    std::fflush(stdout); // somebody may be watching
    return false;
}

}
