/*
 * Keeps its own count of lamps beside that of the feasts and compares the two at the end. It
 * starts from the progress found in begin(), follows the outcome of levels through its
 * subscriptions, and complains where the numbers differ.
 */
#include "core/eventbus/GameEvents.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Describe.h"
#include "engine/base/Text.h"
#include "level/Events.h"
#include "level/board/AbstractInGameCycleController.h"
#include "live/events/episodes/EpisodesEvent.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "main/weeks/Habit.h"

namespace game {

namespace {

// As many lamps of a feast are lit as its own levels were won in a row.
class FeastsHabit : public Habit {
public:
    void begin() override {
        subscribe<LevelWon>([this](const LevelWon&) { count(true); });
        subscribe<LevelLost>([this](const LevelLost&) { count(false); });
        subscribe<LevelLeft>([this](const LevelLeft&) { count(false); });
        for (auto& feast : feasts()) lamps_[feast->name()] = feast->levelsProgress();
    }

    void end() override {
        for (auto& feast : feasts()) {
            auto lamps = lamps_.find(feast->name());
            int lit = feast->levelsProgress(), all = feast->maxProgress();
            // Full rounds don't matter: with 5 lamps in all, 7 counted and 2 lit are equal. A
            // feast without an entry wasn't there at the beginning and had no level counted since;
            // one with no lamps at all would mean a division by zero.
            if (lamps == lamps_.end() || !all || lit % all == lamps->second % all) continue;
            life.complain(Text::format("{0} has {1} lamps, and not {2}", feast->name(), lit, lamps->second));
        }
    }

    static void describe(Describe<FeastsHabit>&);

private:
    static std::vector<Ref<EpisodesEvent>> feasts() {
        std::vector<Ref<EpisodesEvent>> found;
        for (auto& event : D::i<SinglePlayerEventManager>()->events())
            if (auto feast = event.as<EpisodesEvent>(); feast && feast->isReallyActivated())
                found.push_back(feast);
        return found;
    }

    void count(bool isWon) {
        auto session = S::di<AbstractInGameCycleController>();
        auto level = session ? session->currentLvl() : nullptr;
        // Without a session there is no level, and nothing is counted. A feast that joined after
        // begin() starts from 0, the value of a new entry in the map.
        for (auto& feast : feasts())
            if (level && feast->isTargetLevel(*level))
                lamps_[feast->name()] = isWon ? lamps_[feast->name()] + 1 : 0;
    }

    std::map<std::string, int> lamps_; // by their feasts
};

DESCRIBE(FeastsHabit) { d.base<Habit>().creates<Habit>(); }

}

}
