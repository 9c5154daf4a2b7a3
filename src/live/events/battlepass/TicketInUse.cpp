#include "core/json/JSON.h"
#include "core/registry/ComponentProvider.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "data/sync/ProgressKnowledge.h"
#include "live/events/battlepass/BattlePassEvent.h"

namespace game {

namespace {

using Voyage = BattlePassEvent;

constexpr const char* progressPref = "battlePassProgress";

JSONNode parse(const std::string& text) { return JSON::isWhole(text) ? JSONNode::parse(text) : JSONClass(); }

// The ticket of a voyage is the player's until that has paid all. Somebody may ask before there are any events, so it goes by
// what is stored.
class TicketInUse : public ProgressKnowledge {
public:
    int inUse(const std::string& resource) const override {
        auto prefs = D::i<PersistentPrefsManager>();
        if (resource != Voyage::ticketResource || !prefs) return 0;
        auto progress = prefs->getJSON(progressPref);
        return progress[Voyage::ticketKey].asBool() && !progress[Voyage::endPaidKey].asBool();
    }
    // Where only one of two progresses has the ticket of the same voyage, it holds for whichever has come further. Those that were
    // stored as a run are joined as one.
    std::optional<std::string> join(const std::string& pref, const std::string& account,
                                    const std::string& device, bool) const override {
        if (pref != progressPref) return {};
        JSONNode one = parse(account), other = parse(device);
        if (SharedRuns::of(account) || SharedRuns::of(device) ||
            one[Voyage::endKey].value() != other[Voyage::endKey].value() ||
            one[Voyage::ticketKey].asBool() == other[Voyage::ticketKey].asBool())
            return {};
        JSONNode further = other[Voyage::stageKey].asInt() > one[Voyage::stageKey].asInt() ? other : one;
        further[Voyage::ticketKey] = "True";
        return further.toString();
    }
    static void describe(Describe<TicketInUse>&);
};
DESCRIBE(TicketInUse) { d.base<ProgressKnowledge>().creates<ProgressKnowledge>(); }

}

}
