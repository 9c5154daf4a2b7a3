// Plays the story as somebody who has more money than patience: loses each third level until it can be left behind for gold,
// and buys whatever the windows offer.
#pragma once

#include "level/session/FMInGameCycleController.h"
#include "tools/runs/StoryBot.h"

namespace game {

class SpendingBot : public StoryBot {
public:
    using StoryBot::StoryBot;
    void play() override;
    bool report() const override; // also what was bought

protected:
    void answer(const Popup& popup) override;
    void answerAfterLevel(const Popup& popup) override;
    void goOn(const StoryTasks& tasks) override;

private:
    bool buy(const Popup& popup);

    Ref<FMInGameCycleController> played_; // the last one
    std::map<std::string, int> losses_;   // of a level
    int skipped_ = 0, touches_ = 0;
};

}
