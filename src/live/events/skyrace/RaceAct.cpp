#include "core/acts/Act.h"
#include "core/registry/ComponentProvider.h"
#include "live/events/skyrace/SkyRaceController.h"

namespace game {

// "race 30": as if the animals had flown for so many hours.
class RaceAct : public Act {
public:
    RaceAct() : Act("race", "lets the animals of the sky race be so many hours ahead") {
        takes("hours", hours_);
    }

    std::string obstacle() const override {
        auto race = D::i<SkyRaceController>();
        return race && race->raceEvent->isReallyActivated() ? "" : "nobody races";
    }
    void begin() override {
        D::i<SkyRaceController>()->debugLetFly(std::chrono::seconds(int(hours_ * 3600)));
    }
    static void describe(Describe<RaceAct>&);

private:
    double hours_ = 0;
};

DESCRIBE(RaceAct) { d.base<Act>().creates<Act>(); }

}
