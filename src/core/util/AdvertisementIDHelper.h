#pragma once

namespace game {

// The id by which advertisers know this device. Empty on a device that has none or keeps it to itself.
class AdvertisementIDHelper {
public:
    static inline std::string advertisementID;
};

}
