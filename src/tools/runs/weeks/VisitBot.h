// A visit of the player whose weeks the machine lives: follows the story, plays so many levels, does what each Habit knows,
// and leaves once the island is quiet.
#pragma once

#include "engine/scene/Time.h"
#include "tools/runs/BotPlayer.h"
#include "tools/runs/StoryBot.h"
#include "tools/runs/weeks/Habit.h"
#include "tools/runs/weeks/UnaskedWindows.h"

namespace game {

class VisitBot : public StoryBot, public std::enable_shared_from_this<VisitBot> {
public:
    struct Plan {
        uint64_t seed = 1;
        int visit = 0, day = 0, levels = 1;
        std::string buys = {};
        bool wasKilled = false;  // the one before
        bool isByChance = false; // levels have no board, and nobody follows the story
        bool knowsEvents = true; // else those windows are all of them that come by themselves
    };
    VisitBot(const Plan& plan, const JSONNode& diary);

    virtual void look();                                    // once a frame, before play()
    void checkTimes();                                      // nothing lasts longer than it should
    void putAway(double seconds);                           // the phone, with the next frame
    int played() const { return played_; }                  // levels
    std::string whatIsWrong() const { return complaint(); } // empty: all is well

protected:
    void answer(const Popup& popup) override;
    void goOn(const StoryTasks& tasks) override;
    void actElsewhere() override;
    double lastNews() const override { return std::max(StoryBot::lastNews(), lastMove_); }
    virtual void onOpened(const Ref<Popup>&) {}
    const Plan& plan() const { return plan_; }
    const UnaskedWindows& windows() const { return windows_; }
    bool doTask(const StoryTasks& tasks); // false: there is nothing to do
    bool learn();
    bool answersByHabit(const Popup& popup);
    bool closes(const Popup& popup); // false: it has no cross, or a lesson holds it open

private:
    static constexpr double longest = 3600, quiet = 5; // seconds: a visit, and before its end
    static constexpr int mostTaskTouches = 4;

    void listen();
    bool doHabit();
    void playByChance();
    void leave();
    static bool isLobbyQuiet();

    const Plan plan_;
    std::vector<std::shared_ptr<Habit>> habits_;
    UnaskedWindows windows_;
    Random chance_;
    double begin_ = Time::real(); // this and the next one in the game's real time
    double lastMove_ = begin_;    // of the game
    std::optional<double> leavingSince_;
    Ref<SceneNode> answered_; // the last window
    int closings_ = 0;        // of it
    int news_ = 0;            // windows and scenes that have opened
    int played_ = 0, taskTouches_ = 0;
    bool isListening_ = false;
    Ref<BotPlayer> player_; // of the level that is played
};

}
