#include "core/acts/Act.h"
#include "core/registry/ComponentProvider.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "live/events/framework/SinglePlayerEventWithLevelsPack.h"

namespace game {

// "levels buoys 3": as if the player had just won so many more levels of that event's own.
class LevelsAct : public Act {
public:
    LevelsAct() : Act("levels", "so many more won levels of a live event's own, as if just played") {
        takes("event", name_);
        takes("amount", amount_);
    }
    std::string obstacle() const override {
        return event() ? "" : "there is no event " + name_ + " with levels that runs";
    }
    void begin() override {
        event()->setLevelsProgress(std::min(event()->levelsProgress() + amount_, event()->maxProgress()));
    }
    static void describe(Describe<LevelsAct>&);

private:
    Ref<SinglePlayerEventWithLevelsPack> event() const {
        auto manager = D::i<SinglePlayerEventManager>();
        auto event = manager ? manager->getEventByName(name_).as<SinglePlayerEventWithLevelsPack>() : nullptr;
        return event && event->isReallyActivated() ? event : nullptr;
    }

    std::string name_;
    int amount_ = 1;
};

DESCRIBE(LevelsAct) { d.base<Act>().creates<Act>(); }

}
