/*
 * Keeps the named routines in two fixed tables and hands them out by value. Routine::of searches
 * the rare table first, then the ordinary one, and draws from the latter for "mixed". Nothing is
 * drawn from chance for the other names, so the caller's random sequence stays as it was.
 */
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

// Kept apart from the ordinary ones, because "mixed" draws from all() and so can't become one
// bound to evenings.
static const std::map<std::string, Routine>& rare() {
    static const std::map<std::string, Routine> routines{
        {"evenings", {.evenings = {0, 1, 2, 3, 4, 5, 6}}},
        {"seldom", {.evenings = {0, 2}}},
    };
    return routines;
}

static constexpr const char* mixed = "mixed";

std::vector<std::string> Routine::names() {
    std::vector<std::string> names;
    for (auto* routines : {&all(), &rare()})
        for (auto& [name, routine] : *routines) names.push_back(name);
    names.push_back(mixed);
    return names;
}

Routine Routine::of(const std::string& name, Random& chance) {
    if (auto one = rare().find(name); one != rare().end()) return one->second;
    auto routines = all();
    // An unknown name makes at() throw std::out_of_range.
    return name == mixed ? std::next(routines.begin(), chance.range(0, int(routines.size())))->second
                         : routines.at(name);
}

}
