// A year of players who come every few days and play in whatever goes on. What is stored of it all may not grow with the years:
// the game reads it at each start, and the server takes no more than 4 MB at once.
#pragma once

#include "tools/runs/devices/DeviceLives.h"

namespace game {

class LongLives : public DeviceLives {
public:
    LongLives(const RunArguments& arguments, int count) : DeviceLives(arguments, count, "years") {}

private:
    std::string liveOne(uint64_t number, const std::filesystem::path& folder) const override;
};

}
