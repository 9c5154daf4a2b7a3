// Who the player is to the maker of the device and to advertisers, and what led to the game. This stand-in knows nothing but
// the links that command lines gave: that of this run, and those of later ones, which hand theirs over and end.
#pragma once

#include <filesystem>

namespace engine {

class IdentitySdk {
public:
    virtual ~IdentitySdk() = default;
    virtual std::string advertisingId() const { return {}; }
    virtual std::string appleId() const { return {}; }
    virtual std::string installReferrer() const { return {}; }
    // What came with the launch under this name, as from a message that the player has touched.
    virtual std::string launchExtra(const std::string& /*name*/) const { return {}; }
    // A link that opened the game, or brought its window to the front, the oldest first; empty: none since the last question.
    virtual std::string takePendingLink();

    std::string pendingLink;
    // For the game that runs with this folder. False: it can't be written.
    static bool handOver(const std::string& link, const std::filesystem::path& folder);
};

}
