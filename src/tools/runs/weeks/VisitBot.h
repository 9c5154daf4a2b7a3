// A visit of the player whose weeks the machine lives: follows the story, plays so many levels, does what each Habit knows,
// and leaves once the island is quiet.
#pragma once

#include "tools/runs/BotPlayer.h"
#include "tools/runs/StoryBot.h"
#include "tools/runs/weeks/Habit.h"
#include "tools/runs/weeks/UnaskedWindows.h"

namespace game {

class VisitBot : public StoryBot {
public:
    struct Plan {
        uint64_t seed = 1;
        int visit = 0, day = 0, levels = 1;
        std::string buys = {};
        bool wasKilled = false;  // the one before
        bool isByChance = false; // levels have no board, and nobody follows the story
    };
    VisitBot(const Plan& plan, const JSONNode& diary);

    void look();                                            // once a frame, before play()
    void checkTimes();                                      // nothing lasts longer than it should
    int played() const { return played_; }                  // levels
    std::string whatIsWrong() const { return complaint(); } // empty: all is well

protected:
    void answer(const Popup& popup) override;
    void goOn(const StoryTasks& tasks) override;
    void actElsewhere() override;
    double lastNews() const override { return std::max(StoryBot::lastNews(), lastMove_); }

private:
    static constexpr double longest = 3600, quiet = 5; // seconds: a visit, and before its end
    static constexpr int mostTaskTouches = 4;

    void listen();
    bool doHabit();
    void playByChance();
    bool learn();
    void leave();
    static bool isLobbyQuiet();

    const Plan plan_;
    std::vector<std::shared_ptr<Habit>> habits_;
    UnaskedWindows windows_;
    Random chance_;
    double lastMove_ = 0; // of the game, in its real time
    std::optional<double> leavingSince_;
    Ref<SceneNode> answered_; // the last window
    int closings_ = 0;        // of it
    int news_ = 0;            // windows and scenes that have opened
    int played_ = 0, taskTouches_ = 0;
    bool isListening_ = false;
    Ref<BotPlayer> player_; // of the level that is played
};

}
