// Who has ever paid with money sees no film that nobody asked for, and no banner. Films that bring something stay.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"
#include "goods/Events.h"

namespace game {

class AdvertisementDisableController : public Scriptlet {
public:
    static constexpr const char *isPayerKey = "is_payer", *noAdsProductName = "no_ads";
    static bool isPayer(); // known once the player's data is loaded

    void onCreate() override;
    static void describe(Describe<AdvertisementDisableController>&);

protected:
    virtual void update(); // a game server may have switched them on again

private:
    Steplet start();
    void onPurchase(const PurchaseSucceeded& event);
    void onRestored();
    void markAsPayer();
};

}
