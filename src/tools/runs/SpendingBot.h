// Plays the story as somebody who has more money than patience: loses each third level until it can be left behind for gold,
// buys whatever the windows offer, and puts the phone away in the middle of anything.
#pragma once

#include "level/session/FMInGameCycleController.h"
#include "tools/runs/StoryBot.h"

namespace game {

class SpendingBot : public StoryBot {
public:
    explicit SpendingBot(uint64_t seed) : StoryBot(seed), fate_(seed) {}
    void play() override;
    bool report() const override; // also what was bought

protected:
    void answer(const Popup& popup) override;
    void answerAfterLevel(const Popup& popup) override;
    void goOn(const StoryTasks& tasks) override;
    double lastNews() const override { return std::max(StoryBot::lastNews(), back_); }

private:
    bool buy(const Popup& popup);

    Ref<FMInGameCycleController> played_; // the last one
    std::map<std::string, int> losses_;   // of a level
    int skipped_ = 0, touches_ = 0;
    Random fate_;
    double back_ = 0; // when the phone was taken up again, in the game's real time
};

}
