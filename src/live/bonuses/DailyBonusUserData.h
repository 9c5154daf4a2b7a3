// Where the player is in the row of daily rewards, and which ones were drawn for it. A row goes on from day to day; after its
// end, or a day on which nothing was taken, the next one begins.
#pragma once

#include "live/bonuses/BonusUserData.h"
#include "live/bonuses/DailyBonusRewardGroupsCollection.h"

namespace game {

class DailyBonusUserData : public BonusUserData {
public:
    DailyBonusUserData(int resetHour, int availableFromLevel, const DailyBonusRewardGroupsCollection& groups)
        : BonusUserData(resetHour, availableFromLevel), groups_(groups) {}

    int consecutiveTimes() const; // taken of this row
    bool isRerollRequired() const;
    void rollNewRewards();
    void prepareRewards(); // a new row, if it is time for one; and one that can't be read is drawn anew
    std::vector<std::shared_ptr<ProductModel>> rewards() const; // of this row by day; empty: none is drawn

    bool isPopupShowed() const; // by itself, since the last one was taken
    void setPopupShowed();

    UDModifications receipt() const override;

private:
    std::vector<int> selectedRewards() const;
    UDModifications drawRewards() const;

    const DailyBonusRewardGroupsCollection& groups_;
};

}
