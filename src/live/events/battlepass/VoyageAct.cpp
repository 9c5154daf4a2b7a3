/*
 * Two acts drive the battle pass by hand: one adds score, the other puts one ticket in the wallet.
 * An empty text from obstacle() means that nothing stands in the way. begin() uses the event
 * without a check, so it relies on obstacle() having been asked first.
 */
#include "core/acts/Act.h"
#include "core/registry/ComponentProvider.h"
#include "goods/claims/PlayerWallet.h"
#include "live/events/battlepass/BattlePassEvent.h"

namespace game {

namespace {

Ref<BattlePassEvent> voyage() { return D::i<BattlePassEvent>(); }

// "miles 5": as from a tournament. The player knows the chart then.
class MilesAct : public Act {
public:
    MilesAct() : Act("miles", "so many miles for the voyage") { takes("amount", amount_); }
    std::string obstacle() const override {
        return voyage() && voyage()->isReallyActivated() ? "" : "there is no voyage";
    }
    void begin() override {
        voyage()->acceptEvent();
        voyage()->setTutorialShowedValue(BattlePassEvent::tutorName, true);
        voyage()->addScore(amount_);
    }
    static void describe(Describe<MilesAct>&);

private:
    int amount_ = 0;
};
DESCRIBE(MilesAct) { d.base<Act>().creates<Act>(); }

class TicketAct : public Act {
public:
    TicketAct() : Act("ticket", "the ticket of the voyage, as from a store") {}
    std::string obstacle() const override {
        return voyage() && voyage()->isReallyActivated() ? "" : "there is no voyage";
    }
    void begin() override {
        // The ticket is in the wallet before the event is called, so whatever the event reads
        // there already includes it.
        PlayerWallet::add(BattlePassEvent::ticketResource, 1);
        voyage()->onSceneChanged();
    }
    static void describe(Describe<TicketAct>&);
};
DESCRIBE(TicketAct) { d.base<Act>().creates<Act>(); }

}

}
