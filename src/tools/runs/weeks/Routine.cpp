#include "tools/runs/weeks/Routine.h"

namespace game {

static const std::map<std::string, Routine>& all() {
    static const std::map<std::string, Routine> routines{
        {"looks", {}},
        {"continues", {.staysInMemory = true, .goesOn = true}},
        {"hurries", {.isInHurry = true}},
        {"leaves", {.staysInMemory = true, .isInHurry = true, .leavesAtOnce = true}},
        {"postpones", {.leavesLastTask = true}},
        {"closes", {.closesAllAtOnce = true}},
    };
    return routines;
}

static constexpr const char* mixed = "mixed";

std::vector<std::string> Routine::names() {
    std::vector<std::string> names;
    for (auto& [name, routine] : all()) names.push_back(name);
    names.push_back(mixed);
    return names;
}

Routine Routine::of(const std::string& name, Random& chance) {
    auto routines = all();
    return name == mixed ? std::next(routines.begin(), chance.range(0, int(routines.size())))->second
                         : routines.at(name);
}

}
