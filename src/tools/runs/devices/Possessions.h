// What the player of a device has, by the device's own file: a value for each name. Two devices of one player that have met the
// server have the same, but for what the table in the .cpp file names.
#pragma once

#include "core/json/JSONNode.h"

#include <filesystem>

namespace game {

class Possessions {
public:
    Possessions() = default; // nothing
    // `notes`: what the player has written down, see DeviceVisit.
    Possessions(const std::filesystem::path& device, const JSONNode& notes);

    // A line for each value that differs; empty: none.
    std::string differences(const Possessions& expected) const;
    // Likewise for what the player has earned, and nobody has.
    const std::string& missing() const { return missing_; }

private:
    void addResources(const JSONNode& data, const JSONNode& notes);
    void addEvents(const JSONNode& data);

    std::map<std::string, std::string> values_;
    std::string missing_;
};

}
