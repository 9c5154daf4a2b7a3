#include "core/acts/Act.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "live/events/framework/SinglePlayerEventManager.h"

namespace game {

// "event collect": it runs from now on, whatever the date and the player's level; "event streak 2" with so much done.
// "event collect over" lets its time run out, "event collect off" takes it away.
class EventAct : public Act {
public:
    EventAct()
        : Act("event", "lets a live event run now, with 2 so far done, until \"over\" or \"off\"",
              "--event") {
        takes("name", name_, [] {
            std::vector<std::string> names;
            if (auto manager = D::i<SinglePlayerEventManager>())
                for (auto& event : manager->events()) names.push_back(event->name());
            return names;
        });
        takes("off", rest_);
    }

    std::string obstacle() const override {
        return D::i<SinglePlayerEventManager>() ? "" : "the events aren't there yet";
    }
    void begin() override {
        auto manager = D::i<SinglePlayerEventManager>();
        auto event = manager->getEventByName(name_);
        if (rest_ == std::vector<std::string>{"over"})
            return event->timer()->timeOutEvent().raise(event->timer().get());
        if (rest_ == std::vector<std::string>{"off"}) {
            manager->debugDeactivateEvent(event);
            return;
        }
        if (!manager->debugActivateEvent(event, DateTimeProvider::now() + std::chrono::days(3)))
            throw Error(name_ + " doesn't begin");
        if (!rest_.empty()) event->debugSetProgress(std::stoi(rest_[0]));
    }
    static void describe(Describe<EventAct>&);

private:
    std::string name_;
    std::vector<std::string> rest_;
};

DESCRIBE(EventAct) { d.base<Act>().creates<Act>(); }

}
