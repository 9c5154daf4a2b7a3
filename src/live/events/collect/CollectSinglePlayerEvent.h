// Ilka's stall: what bursts in won levels becomes souvenirs, and visitors from the sea order them. Each order pays at once;
// ten of them fill the bar, with rewards on the way.
//
//   "collect": {"targets": {"redBlock": {"amount": 40, "price": 3}, …},
//               "orders": ["40 r g b rg 60!gb", "70 rg gb rrb"]}        for players below level 40, below level 70
#pragma once

#include "live/events/collect/CollectEventOrder.h"
#include "live/events/framework/SinglePlayerEventWithSubTargets.h"

namespace game {

struct CollectedElementInfo {
    std::string view;  // of the blocks that count; its first letter stands for it in orders
    int amount = 70;   // of them make one product
    int price = 4;     // gold for that in an order
    int collected = 0; // pieces in stock
    int converted = 0; // products in stock
};

class CollectSinglePlayerEvent : public SinglePlayerEventWithSubTargets {
public:
    static constexpr int amountActiveOrders = 3;
    using Orders = std::vector<std::shared_ptr<CollectEventOrder>>;

    const std::vector<CollectedElementInfo>& collectedData() const { return elements_; }
    const Orders& activeOrders() const { return activeOrders_; }
    std::map<std::string, int> temporaryCollectedData; // in this level; counts once it is won
    bool isLastIngameWon = false;
    int collectedInLastLevel = 0; // that the island hasn't shown yet

    const CollectedElementInfo* findByLetter(char letter) const; // of an order; null: it means nothing
    bool isConvertationPossible(const std::string& view) const;
    int convertCollectedTargets(const std::string& view, int maxValue); // how many products were made
    int missing(const std::string& view) const; // products that the visitors still wait for
    int activateNewOrder();                     // where it stands now; -1: none is left
    int completeOrder(int index);               // the gold that it paid; 0 for a missed one
    bool orderCanBeCompletedImmediately(int index) const;
    bool orderCanBeCompletedBasically(int index) const; // with what the stock could still become
    void collectLevel();                                // it was won

    bool isHintPopupWanted() const; // before the player leaves the stall for a level
    void setHintPopupWanted(bool isWanted);
    std::string getPreLosePopupName() const override; // only when something has burst

    void followClock() override;
    const std::vector<int>& served() const { return served_; } // visitors, as their orders name them
    UDModifications whatItGave() const override;
    std::vector<std::string> whyIsNotReadyLog() const override;
    static void describe(Describe<CollectSinglePlayerEvent>&);

protected:
    void doNonRewardAction(Action<> done) override;
    void openRewardPopup(Action<> onClosed) override;
    bool startNewEvent() override;
    bool loadEventProgress() override;
    JSONNode writeProgress() const override;
    SharedRun::Amounts amounts(int levelsProgress) const override;
    int storedLevels(const SharedRun& run) const override { return addedLevels(run); }

    CollectedElementInfo* find(const std::string& view);
    void giveOrder(const std::string& parameter); // at once, behind the others

private:
    bool canBeCompleted(int index, bool withStock) const;
    bool canAnyOrderBeCompleted() const; // with what the stock could still become
    std::vector<std::string> ordersForLevel() const;

    std::vector<CollectedElementInfo> elements_; // in their order
    std::deque<std::shared_ptr<CollectEventOrder>> waiting_;
    Orders activeOrders_;
    int earned_ = 0; // gold, by orders
    std::vector<int> served_;
};

}
