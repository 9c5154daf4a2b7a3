#include "tools/runs/devices/LongLives.h"

#include "engine/base/Random.h"

namespace game {

std::string LongLives::liveOne(uint64_t number, const std::filesystem::path& folder) const {
    using namespace std::chrono;
    Random chance(number);
    const auto begin = sys_days(year(2027) / 1 / 1) + minutes(chance.range(0, 365 * 24 * 60));
    Life life;
    for (auto time = begin; time < begin + days(365); time += minutes(chance.range(1500, 10000))) {
        DeviceVisit::Plan plan{.number = int(life.size()),
                               .isAlone = true,
                               .playsAll = true,
                               .levels = chance.range(1, 7),
                               .takesGifts = true};
        if (!life.empty() && !chance.range(0, 4)) plan.killed = chance.range(0., 8.);
        life.push_back({.time = time, .device = "phone", .plan = plan});
    }
    try {
        liveThrough(life, folder);
    } catch (const Error& error) {
        return error.what();
    }
    return "";
}

}
