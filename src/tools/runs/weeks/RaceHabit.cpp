#include "core/eventbus/GameEvents.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Describe.h"
#include "engine/base/Text.h"
#include "level/Events.h"
#include "live/events/skyrace/SkyRaceController.h"
#include "tools/runs/weeks/Habit.h"

namespace game {

namespace {

// In the race to the clouds the player's balloon has to be where the won levels bring it.
class RaceHabit : public Habit {
public:
    void begin() override {
        subscribe<LevelStarted>({this, [this](const LevelStarted&) {
                                     if (!scoreBefore_) scoreBefore_ = score();
                                 }});
        subscribe<LevelWon>({this, [this](const LevelWon&) { // no network, no wind
                                 won_ += scoreBefore_ && SkyRaceEvent::isInternetAvailable();
                             }});
    }

    void end() override {
        if (!scoreBefore_ || !score()) return;
        int wanted = std::min(*scoreBefore_ + won_, D::i<SkyRaceController>()->maxEventLvlsProgress);
        if (*score() != wanted)
            life.complain(Text::format("the balloon stands at {0}, and not at {1}", *score(), wanted));
    }

    static void describe(Describe<RaceHabit>&);

private:
    static std::optional<int> score() { // none while the player takes part in no race
        auto race = D::i<SkyRaceController>();
        if (!race || !race->curUserData() || !race->raceEvent->isEventAccepted()) return {};
        return race->curUserData()->playerScore();
    }

    std::optional<int> scoreBefore_;
    int won_ = 0; // in this visit
};

DESCRIBE(RaceHabit) { d.base<Habit>().creates<Habit>(); }

}

}
