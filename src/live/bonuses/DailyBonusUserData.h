// Where the player is in the row of daily rewards, and which ones were drawn for it. A row goes on from day to day; after its
// end, or a day on which nothing was taken, the next one begins: with its first parcel, and not before, since another device may
// have taken one that this one has yet to hear of.
#pragma once

#include "live/bonuses/BonusUserData.h"
#include "live/bonuses/DailyBonusRewardGroupsCollection.h"

namespace game {

class DailyBonusUserData : public BonusUserData {
public:
    DailyBonusUserData(int resetHour, int availableFromLevel, const DailyBonusRewardGroupsCollection& groups)
        : BonusUserData(resetHour, availableFromLevel), groups_(groups) {}

    int consecutiveTimes() const;  // taken of this row
    bool isRerollRequired() const; // the next parcel begins another one
    void rollNewRewards();
    void prepareRewards();                                      // a row that can't be read is drawn anew
    std::vector<std::shared_ptr<ProductModel>> rewards() const; // of this row by day; empty: none is drawn

    bool isPopupShowed() const; // today, for what can be taken now
    void setPopupShowed();
    void followOlderGame(); // which noted no day: it was today

    UDModifications receipt() const override;

private:
    struct Row { // as it is stored
        std::string group, rewards;
    };
    static Row storedRow();
    Row row() const; // that the next parcel is of
    Row drawRow(Random& chance) const;
    std::vector<int> selectedRewards(const Row& row) const;
    static UDModifications changesTo(const Row& row);

    const DailyBonusRewardGroupsCollection& groups_;
};

}
