// The way to the levels of the chest season, beside the island. While the next one waits, it shows for how long.
#pragma once

#include "data/resources/ResourceTimer.h"
#include "lobby/ports/IPlayButton.h"
#include "models/catalogue/LvlModel.h"
#include "ui/widgets/TimerView.h"

namespace game {

class ChestPlayButton : public Scriptlet, public virtual IPlayButton {
public:
    static constexpr int chestAwaitingNotification = 100, haveChestsNotification = 101;

    Ref<Label> levelLabel; // may be missing
    Ref<TimerView> timerView;
    int levelsCompleteInEpisode = 0;

    void setUp(std::shared_ptr<LvlModel> level); // without one it hides itself
    int timerValue() const;                      // seconds to wait; 0: none

    void click(); // unless a popup is open
    void hardClick() override;
    void updateLevel() override {}

    static std::string toTimeFormat(int minutes); // as hours and minutes

    void onCreate() override;
    void onFrame() override { showTimer(); }
    static void describe(Describe<ChestPlayButton>&);

private:
    void showTimer();
    void remind() const;
    void onPopupGone() { clicked_ = false; }

    std::shared_ptr<LvlModel> lvlModel_;
    std::shared_ptr<ResourceTimer> timer_;
    bool clicked_ = false;
};

}
