// What the player has for a level: moves, or seconds, or the fuses of TNT blocks. The level is lost when it has run out,
// unless more is bought.
#pragma once

#include "engine/base/Event.h"
#include "models/ingame/InGameResourceModel.h"

namespace game {

class InGameResource {
public:
    static constexpr const char* RESOURCE_RESTORED_EVENT_NAME = "InGameResourceRestored";

    explicit InGameResource(std::shared_ptr<const InGameResourceModel> model);

    const std::shared_ptr<const InGameResourceModel> inGameResorceModel;
    int Amount() const { return amount_; }
    int TotalSpent() const { return spent_; }
    bool isEnded() const { return amount_ == 0; }
    bool IsMoves() const;
    bool IsSeconds() const;
    float ResourceProgress() const; // the share that is left
    // How many moves the end of a won level turns into rewards. Fuses don't limit them.
    int getWinStepCount() const;

    void ModifyAmount(int change); // it doesn't go below 0

    Event<> AmountChanged;
    Event<> HasRanOut, Restored;

private:
    int amount_, spent_ = 0;
};

}
