/*
 * Keeps its own count of levels won in a row for each feast and compares it with the feast's
 * progress when the visit ends. A level's start puts the feast at stake in the diary; its end
 * raises the count or sets it to 0 and takes the stake away. A stake that is still there when a
 * visit begins therefore belongs to a level that never ended, and counts as lost.
 */
#include "core/eventbus/GameEvents.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Describe.h"
#include "engine/base/Text.h"
#include "level/Events.h"
#include "level/board/AbstractInGameCycleController.h"
#include "live/events/episodes/EpisodesEvent.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "tools/runs/weeks/Habit.h"

namespace game {

namespace {

// As many lamps of a feast are lit as its own levels were won in a row, since a candle burnt down, too.
class FeastsHabit : public Habit {
public:
    void begin() override {
        subscribe<LevelStarted>({this, [this](const LevelStarted&) { begin(played()); }});
        subscribe<LevelWon>({this, [this](const LevelWon&) { count(played(), true); }});
        subscribe<LevelLost>({this, [this](const LevelLost&) { count(played(), false); }});
        subscribe<LevelLeft>({this, [this](const LevelLeft&) { count(played(), false); }});
        for (auto& feast : atStake().getKeys()) count(feast, false); // the game was killed in its level
    }

    void end() override {
        for (auto& feast : feasts()) {
            lookForBurntDown(feast);
            int lit = feast->levelsProgress(), all = feast->maxProgress(),
                won = life.diary[feast->name()].asInt();
            // The count runs on over full rounds, so only remainders are compared: with 5 lamps, 7
            // wins agree with 2 lit ones, and 5 wins with 5 or 0. Where all is 0 there is nothing
            // to divide by.
            if (all && lit % all != won % all)
                life.complain(Text::format("{0} has {1} lamps, and not {2}", feast->name(), lit, won));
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

    // What was lit of one that wasn't full in time counts no more.
    void lookForBurntDown(const Ref<EpisodesEvent>& feast) const {
        // With index 2 and completedEpisodes()[1] false, the count falls to 0 and 2 is noted.
        // Later calls find the 2 and return, so wins in the new episode aren't wiped out again.
        int episode = feast->currentEpisodeIndex();
        std::string key = feast->name() + "BurntDown"; // the last one, counted from 1
        if (!episode || feast->completedEpisodes()[size_t(episode) - 1] || life.diary[key].asInt() == episode)
            return;
        life.diary[key] = episode;
        life.diary[feast->name()] = 0;
    }

    // The feast whose level is played; empty: none.
    static std::string played() {
        auto session = S::di<AbstractInGameCycleController>();
        auto level = session ? session->currentLvl() : nullptr;
        for (auto& feast : feasts())
            if (level && feast->isTargetLevel(*level)) return feast->name();
        return "";
    }

    // Returned by value, yet begin() and count() change the diary through it: they rely on copies
    // of a JSONNode sharing their members.
    JSONNode atStake() const {
        static constexpr const char* key = "atStake";
        if (!life.diary.containsKey(key)) life.diary.add(key, JSONClass());
        return life.diary[key];
    }

    void begin(const std::string& feast) {
        if (feast.empty()) return;
        // Has to come before the level is decided: if only end() looked, a win in the new episode
        // would be added to the old count and then lost with it.
        for (auto& one : feasts()) lookForBurntDown(one);
        atStake().add(feast, 1);
    }
    void count(const std::string& feast, bool isWon) {
        if (feast.empty()) return;
        life.diary[feast] = isWon ? life.diary[feast].asInt() + 1 : 0;
        atStake().remove(feast);
    }
};

DESCRIBE(FeastsHabit) { d.base<Habit>().creates<Habit>(); }

}

}
