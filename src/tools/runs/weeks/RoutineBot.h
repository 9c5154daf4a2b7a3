// A visit of somebody who is interested in nothing in particular: reads what comes by itself, plays some levels, does the
// story's tasks, and puts the phone away. The levels are played for some moves, so that all that counts there gets its share; then
// chance ends them. What has to come in such weeks says Arrivals.
#pragma once

#include "tools/runs/weeks/Arrivals.h"
#include "tools/runs/weeks/Routine.h"
#include "tools/runs/weeks/VisitBot.h"

namespace game {

class RoutineBot : public VisitBot {
public:
    RoutineBot(const Plan& plan, const std::string& routine, const JSONNode& diary, const JSONNode& arrivals);

    void look() override;

protected:
    void answer(const Popup& popup) override;
    void answerAfterLevel(const Popup& popup) override;
    void goOn(const StoryTasks& tasks) override;
    void actElsewhere() override;
    void onOpened(const Ref<Popup>& popup) override { arrivals_->onOpened(popup); }

private:
    bool wantsToPlay() const;
    bool isRested();
    bool wantsTask(const StoryTasks& tasks) const; // the one that the story is at
    void endLevel();

    const std::string routineName_;
    const std::shared_ptr<Arrivals> arrivals_;
    Random chance_;
    Routine routine_;      // until the next level ends
    Ref<BotPlayer> ended_; // the last level
    bool hasLost_ = false;
    std::optional<double> free_; // since when "Play" can be touched, in the game's real time
    double hurry_;               // seconds until it is
};

}
