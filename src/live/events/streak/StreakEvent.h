// Tailwind: levels won in a row let kites rise, and each level begins with what they bring. A loss, or leaving after the first
// move, brings the kites down.
//
//   "streak": {"productNames": [{"boost": "amuletMoves", "product": "streak_1"}, …]}      a stage each
#pragma once

#include "data/products/ProductModel.h"
#include "live/events/framework/RuxaBaseSinglePlayerEvent.h"

namespace game {

class StreakEvent : public RuxaBaseSinglePlayerEvent {
public:
    struct Stage {
        std::string boost; // its resource
        std::shared_ptr<ProductModel> product;
    };

    const std::vector<Stage>& stages() const { return stages_; }
    std::shared_ptr<ProductModel> getProduct(int stage) const; // null beyond the last

    // From the first move of a level on the stored streak is 0; this one waits for its end.
    int tempProgress = 0;
    int levelStatusParameter = 0; // for the island: 1 it has grown, -1 it is lost, 0 there is nothing to show
    int animTempProgress = 0;     // before the last level

    void onFirstMove();
    void onLevelWon();
    void onLevelLost();

    // Also while a level is played.
    int streak() const { return std::max({0, tempProgress, levelsProgress()}); }
    // The most kites that flew.
    int doneInRun() const override { return std::max(getIntUserDataValue(bestKey, 0), streak()); }
    bool losesWithLevel() const override { return true; }
    std::string getPreLosePopupName() const override { return tempProgress > 0 ? preLosePopupName : ""; }

    int maxProgress() const override { return int(stages_.size()); }
    bool isTargetLevel(const LvlModel&) const override { return true; }
    void init() override;
    std::vector<std::string> whyIsNotReadyLog() const override;
    static void describe(Describe<StreakEvent>&);

protected:
    bool startNewEvent() override;
    std::vector<std::string> runPrefs() const override;
    virtual void initBoosts(); // the stages
    virtual void registerSelf();

    std::vector<Stage> stages_;

private:
    static constexpr const char* bestKey = "BestStreak";
};

}
