/*
 * Feeds the list the result of an invented won level. event() picks the first activated list among
 * the manager's events, or null if there is no manager or no such list; obstacle() turns that null
 * into a reason, while begin() uses event() unchecked.
 */
#include "core/acts/Act.h"
#include "core/registry/ComponentProvider.h"
#include "live/events/cascade/CascadeSinglePlayerEvent.h"
#include "live/events/framework/SinglePlayerEventManager.h"

namespace game {

// "list 25": a won level in which so many blocks of each kind have burst, for the Captain's list.
class CascadeCountAct : public Act {
public:
    CascadeCountAct() : Act("list", "a won level for the Captain's list, with so many blocks of each kind") {
        takes("amount", amount_);
    }

    std::string obstacle() const override { return event() ? "" : "there is no list"; }
    void begin() override {
        // A map keeps each view once: with "list 25" a redBlock wanted by two things still gets
        // 25, not 50.
        std::map<std::string, int> bursts;
        for (auto& target : event()->targetSettings())
            for (auto& view : target.block) bursts[view] = amount_;
        event()->collectLevel(bursts);
    }
    static void describe(Describe<CascadeCountAct>&);

private:
    static Ref<CascadeSinglePlayerEvent> event() {
        if (auto manager = D::i<SinglePlayerEventManager>())
            for (auto& one : manager->events())
                if (auto list = one.as<CascadeSinglePlayerEvent>(); list && list->isReallyActivated())
                    return list;
        return {};
    }

    int amount_ = 0;
};

DESCRIBE(CascadeCountAct) { d.base<Act>().creates<Act>(); }

}
