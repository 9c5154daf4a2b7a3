#pragma once

namespace engine {

// Who the player is to the maker of the device and to advertisers, and what led to the game. This stand-in knows nothing.
class IdentitySdk {
public:
    virtual ~IdentitySdk() = default;
    virtual std::string advertisingId() const { return {}; }
    virtual std::string appleId() const { return {}; }
    virtual std::string installReferrer() const { return {}; }
};

}
