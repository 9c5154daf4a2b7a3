// Lives of players that chance decides, on all cores. Each has a number, with which `--seed` repeats it alone, and a folder, which
// stays when something was found in it.
#pragma once

#include "tools/runs/Processes.h"
#include "tools/runs/RunArguments.h"

#include <filesystem>

namespace game {

class LivesByChance {
public:
    LivesByChance(const RunArguments& arguments, const std::string& option, int count);
    virtual ~LivesByChance();
    LivesByChance(const LivesByChance&) = delete;

    bool live(); // false when something is wrong with the game

protected:
    // What was found; empty: nothing.
    virtual std::string liveOne(uint64_t number, const std::filesystem::path& folder) const = 0;

    // The same of a start of the game, in a process of its own. Nothing: that ended by itself, or was killed.
    template<class Visit> static std::optional<std::string> start(const std::vector<std::string>& options,
                                                                  const typename Visit::Plan& plan) {
        struct Answer {
            char find[1000];
        };
        auto end = Processes::run<Answer>(1, [&](int) {
            RunArguments arguments;
            arguments.parse(options);
            Visit visit(arguments, plan);
            visit.play();
            Answer answer{};
            visit.find().copy(answer.find, sizeof answer.find - 1);
            return answer;
        })[0];
        return end ? std::optional<std::string>(end->find) : std::nullopt;
    }

    const RunArguments& arguments_;

private:
    bool live(uint64_t number) const;

    const std::string option_;
    const int count_;
    const uint64_t seed_;
    const bool isTemporary_;
    const std::filesystem::path folder_;
};

}
