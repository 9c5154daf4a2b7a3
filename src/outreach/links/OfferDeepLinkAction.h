// Adds a special offer to the game. It runs by itself, as soon as no other link is at work.
#pragma once

#include "engine/base/Steplet.h"
#include "outreach/links/AbstractDeepLinkAction.h"
#include "shop/special/SpecialOfferLoader.h"

namespace game {

class OfferDeepLinkAction : public AbstractDeepLinkAction {
public:
    static void describe(Describe<OfferDeepLinkAction>&);

protected:
    bool parseJson(const JSONNode& data) override;
    void execute() override;

private:
    Steplet run();

    SpecialOfferLoader::Offers specialOffers_;
};

}
