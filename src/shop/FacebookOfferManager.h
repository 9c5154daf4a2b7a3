#pragma once

namespace game {

// The offers for players who log in with their social network, as far as its button asks. Who makes them registers itself.
class FacebookOfferManager {
public:
    virtual ~FacebookOfferManager() = default;
    virtual bool loginFBShowGift() const = 0; // a log-in is rewarded, and this player hasn't had it
};

}
