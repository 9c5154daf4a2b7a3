// What the player may collect for a day only is gone at a certain hour of the next morning, by the device's clock: the spare
// lives. The count-down runs while the program does; what fell due meanwhile comes with the next lobby.
#pragma once

#include "core/ports/IStartService.h"
#include "core/steplets/NotScriptletTimer.h"
#include "core/util/DateTime.h"

namespace game {

class BonusRefresher : public std::enable_shared_from_this<BonusRefresher>, public IStartService {
public:
    static constexpr const char* lastRefreshKey = "lastBonusRefreshTimeStamp"; // of the player: Unix time
    static constexpr int refreshHour = 8;

    std::shared_ptr<NotScriptletTimer> timer; // to the next time
    Event<> refreshEvent;

    static int64_t lastRefreshTimeStamp();
    static DateTime nextRefreshDateTime(); // local
    static int secondsTillNextRefresh();   // negative: it is due
    void startTimer() { timer->beginCount(secondsTillNextRefresh()); }
    void stopTimer() { timer->endCount(); }

    void make() override;
    static void describe(Describe<BonusRefresher>&);

private:
    void onSceneLoaded();
    void onPause(bool isPaused) { isPaused ? stopTimer() : startTimer(); }
    void onTimeOut(ITimer*);
};

}
