// Some weeks of players who have up to three devices, and play on whichever is at hand: with a quick, a slow or no network, which
// may come or go in the middle. Each life is lived once more on one device that always has a network. In the end, when all
// devices have met the server twice, the player has to have the same on each of them as in that other life.
//
// Who has one device alone finds the calendar of the events moved one day.
//
// "story.txt" in a life's folder tells what was done in each visit, and what the device had after it.
#pragma once

#include "core/json/JSONNode.h"
#include "tools/runs/chance/LivesByChance.h"
#include "tools/runs/devices/DeviceVisit.h"

namespace game {

class DeviceLives : public LivesByChance {
public:
    DeviceLives(const RunArguments& arguments, int count, const std::string& option = "devices")
        : LivesByChance(arguments, option, count) {}

protected:
    struct Visit {
        DateTime time;
        std::string device;
        bool movesCalendar = false; // whoever runs the game has done so before it
        DeviceVisit::Plan plan = {};
    };
    using Life = std::vector<Visit>;

    std::string liveOne(uint64_t number, const std::filesystem::path& folder) const override;
    // Throws an Error that tells what was found.
    void liveThrough(const Life& life, const std::filesystem::path& folder) const;

private:
    static Life plan(uint64_t number);
    static Life onOneDevice(Life life);
    void visit(const Visit& visit, const std::filesystem::path& folder, const std::string& server) const;
};

}
