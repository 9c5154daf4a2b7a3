// Some weeks of players who have several devices, and play on whichever is at hand: with a quick, a slow or no network, which may
// come or go in the middle. Each life is lived once more on one device that always has a network, and in the end, when all devices
// have met the server, the player has to have the same.
#pragma once

#include "engine/base/Random.h"
#include "tools/runs/chance/LivesByChance.h"
#include "tools/runs/devices/DeviceVisit.h"

namespace game {

class DeviceLives : public LivesByChance {
public:
    DeviceLives(const RunArguments& arguments, int count) : LivesByChance(arguments, "devices", count) {}

private:
    struct Visit {
        DateTime time;
        int device = 0;
        std::string latency;
        DeviceVisit::Plan plan;
    };
    using Possessions = std::map<std::string, std::string>;

    std::string liveOne(uint64_t number, const std::filesystem::path& folder) const override;
    static std::vector<Visit> planLife(uint64_t number);
    // What each device has at the end. Throws an Error that tells of what went wrong.
    std::vector<Possessions> liveOn(const std::vector<Visit>& visits, const std::filesystem::path& folder,
                                    uint64_t number, bool isOneDevice) const;
    void visit(const Visit& visit, const std::filesystem::path& device, uint64_t seed, bool isFirst) const;
    static Possessions possessions(const std::filesystem::path& device);
};

}
