// A streak of five stages that are built in. Each time the player beats the best one of this run a window says what it brings.
#pragma once

#include "live/events/streak/StreakEvent.h"

namespace game {

class StreakEventController : public StreakEvent {
public:
    static constexpr const char* streakEventBonusPopup = "Streak1/NYEventBonus";

    // The best streak for which that window has come.
    int maxWonLevelsWithoutLose() const { return getIntUserDataValue(maximumKey, 0); }

    void showProgress(Action<> done) override;
    bool needToShowAdditionalArt(const std::shared_ptr<LvlModel>& level) const override;
    static void describe(Describe<StreakEventController>&);

protected:
    bool startNewEvent() override;
    void initBoosts() override; // those of the parameters, if there are any
    void registerSelf() override;

private:
    static constexpr const char* maximumKey = "MaxWonLevels";
};

}
