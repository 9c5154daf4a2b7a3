// Moves an animal of the race: a point each time that its interval is over, also while the game is closed.
#pragma once

#include "core/steplets/NotScriptletTimer.h"
#include "live/events/skyrace/SkyRacePlayerData.h"

namespace game {

class SkyRaceTimerBot {
public:
    using Intervals = std::map<int, int>; // by the score that it has, where another one holds

    // First it gets all that it has earned since it started.
    SkyRaceTimerBot(std::shared_ptr<SkyRacePlayerData> playerData, int addScoreInterval, Intervals special,
                    Action<SkyRaceTimerBot*> onPoint);
    SkyRaceTimerBot(const SkyRaceTimerBot&) = delete;
    ~SkyRaceTimerBot() { stopBotTimer(); }

    const std::shared_ptr<SkyRacePlayerData>& playerData() const { return playerData_; }
    DateTime lastPointTime() const { return intervalStart_; }
    double timeToPoint() const { return timer_->timeToStop(); }

    void startBotTimer();
    void stopBotTimer();

private:
    std::chrono::seconds interval() const;
    bool isDue();
    void onTimeOut(ITimer*);

    const std::shared_ptr<SkyRacePlayerData> playerData_;
    const int addScoreInterval_; // seconds
    const Intervals special_;
    const Action<SkyRaceTimerBot*> onPoint_;
    const std::shared_ptr<NotScriptletTimer> timer_ = NotScriptletTimer::create();
    DateTime intervalStart_;
    bool isRunning_ = false;
};

}
