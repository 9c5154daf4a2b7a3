#include "core/registry/ComponentProvider.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "data/sync/ProgressKnowledge.h"
#include "live/events/battlepass/BattlePassEvent.h"

namespace game {

namespace {

// The ticket of a voyage is the player's until that has paid all. Somebody may ask before there are any events, so it goes by
// what is stored.
class TicketInUse : public ProgressKnowledge {
public:
    int inUse(const std::string& resource) const override {
        auto prefs = D::i<PersistentPrefsManager>();
        if (resource != BattlePassEvent::ticketResource || !prefs ||
            prefs->getInt("battlePassLevelsProgress", -1) < 0)
            return 0;
        auto progress = prefs->getJSON("battlePassProgress");
        return progress["goldenTicket"].asBool() && !progress["endPaid"].asBool();
    }
    static void describe(Describe<TicketInUse>&);
};
DESCRIBE(TicketInUse) { d.base<ProgressKnowledge>().creates<ProgressKnowledge>(); }

}

}
