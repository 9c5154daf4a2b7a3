// What the player has for a level: moves, or seconds, or the fuses of TNT blocks. The level is lost when it has run out,
// unless more is bought.
#pragma once

#include "engine/base/Event.h"
#include "models/ingame/InGameResourceModel.h"

namespace game {

class InGameResource {
public:
    explicit InGameResource(std::shared_ptr<const InGameResourceModel> model);

    const std::shared_ptr<const InGameResourceModel> inGameResourceModel;
    int amount() const { return amount_; }
    int totalSpent() const { return spent_; }
    bool isEnded() const { return amount_ == 0; }
    bool isMoves() const;
    bool isSeconds() const;
    float resourceProgress() const; // the share that is left
    // How many moves the end of a won level turns into rewards. Fuses don't limit them.
    int getWinStepCount() const;

    void modifyAmount(int change); // it doesn't go below 0

    // The player's moves among some; null in a level against the clock.
    static InGameResource* movesOf(const std::vector<std::shared_ptr<InGameResource>>& resources);

    Event<> amountChanged;
    Event<int> increased; // by so many: bought, or given by a boost
    Event<> hasRanOut, restored;

private:
    int amount_, spent_ = 0;
};

}
