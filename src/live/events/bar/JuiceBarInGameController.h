// Counts for the juice bar, and tells statistics how the level was played.
#pragma once

#include "live/events/collect/CollectEventInGameController.h"

namespace game {

// Its two counters start at zero with each activation, grow through the listeners and are read by
// tell().
class JuiceBarInGameController : public CollectEventInGameController {
public:
    static void describe(Describe<JuiceBarInGameController>&);

protected:
    void onActivateEvent() override;
    void winLevel(const LevelWon& event) override;
    void loseLevel(const LevelLost& event) override;

private:
    // The negated flag adds 1 for a booster the player used and 0 for one that went off by itself.
    void onBoostUsed(const BoostUsed& event) { amountUsedBoosters_ += !event.isAutoActivatedBoost; }
    // One for each restoration, however much it restored.
    void onRestored(const InGameResourceRestored&) { ++amountBuyedMoves_; }
    void tell(const std::string& inGameResult, const std::map<std::string, int>& collected) const;

    int amountUsedBoosters_ = 0, amountBuyedMoves_ = 0;
};

}
