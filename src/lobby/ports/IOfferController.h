// What the start of the lobby asks of the shop's offers.
#pragma once

#include "core/game.h"

namespace game {

// The icons and popups of offers in a lobby. S::di finds it.
class IOfferController {
public:
    virtual ~IOfferController() = default;
    virtual void initOfferLobbyController() = 0;
};

// The chain of common offers. D::i finds the one that runs; the lobby makes one of the class that is described with
// creates<IOfferManager>().
class IOfferManager {
public:
    virtual ~IOfferManager() = default;
    virtual void init() = 0;   // registers itself, and begins
    virtual void deinit() = 0; // ends it, and takes it out of the registry
};

class ISpecialOfferManager {
public:
    virtual ~ISpecialOfferManager() = default;
    virtual bool commonOfferManagerDisableRequired() const = 0; // the present special offer stands alone
};

}
