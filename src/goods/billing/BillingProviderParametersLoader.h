// Tells a provider what the game's parameters say of its products: now, and again with each change of theirs.
#pragma once

#include "core/game.h"
#include "core/json/JSONNode.h"

namespace game {

class BaseBillingProvider;

class BillingProviderParametersLoader : public std::enable_shared_from_this<BillingProviderParametersLoader> {
public:
    explicit BillingProviderParametersLoader(BaseBillingProvider& provider) : provider_(provider) {}
    void startLoading();

private:
    void update(bool requestInitialization);

    BaseBillingProvider& provider_; // which owns this
};

}
