// The piggy bank: each won level puts its gold into the Captain's pig once more. Once there is enough the player can buy what
// is in it. A pig that nobody opens is emptied when its time is over; some hours later comes the next one.
//
//   "piggyBank": {"minProgress": 500, "maxProgress": 1000, "multiplier": 1, "product": "piggy_bank",
//                 "minProgressIsPurchaser": 1000, …}                 for players who have opened one
//
// Each pig has a number, and the purchase writes down which one it has opened, and how much was in it. So it doesn't matter when
// the store answers: that pig is empty, and the next one isn't touched. What came into it after the payment is in the next one.
#pragma once

#include "live/events/framework/RuxaBaseSinglePlayerEvent.h"
#include "models/config/IPiggyBank.h"

namespace game {

class PiggyBankController : public RuxaBaseSinglePlayerEvent, public IPiggyBank {
public:
    int currentProgress() const override; // the gold in it
    int maxProgress() const override { return maxProgress_; }
    int minProgress() const { return minProgress_; } // from here on it can be opened
    int multiplier() const { return multiplier_; }   // of a level's gold
    const std::string& product() const { return product_; }
    bool canBeOpened() const override { return minProgress_ > 0 && currentProgress() >= minProgress_; }
    bool isFull() const { return currentProgress() >= maxProgress_; }
    void addProgress(int value); // of a won level; what finds no room is lost

    UDModifications opening() const; // what is saved together with its gold
    void onPurchaseComplete();       // the run is over

    bool tooltipStatus() const; // its icon calls the player
    void onProgressSeen();      // in its window
    int progressForProgressBarAnimation() const { return progress_["deltaForProgressBarAnimation"].asInt(); }

    void init() override;
    bool isReadyToActivate() const override;
    void onSceneChanged() override;
    bool deactivate() override;
    void showProgress(Action<> done) override;
    bool isTargetLevel(const LvlModel& level) const override;
    LobbyTurn summaryTurn() const override { return LobbyTurn::Question; } // no comfort after a lost level
    void debugSetProgress(int progress) override { setGold(progress); }
    static void describe(Describe<PiggyBankController>&);

protected:
    bool startNewEvent() override;
    bool loadEventProgress() override;
    std::vector<std::string> runPrefs() const override;
    SharedRun::Amounts amounts(int levelsProgress) const override;
    int storedLevels(const SharedRun& run) const override { return run.sum(levelsKey); }
    bool hasSummary() const override { return !isOpened() && currentProgress() > 0; }

private:
    bool isOpened() const; // it was bought
    bool isActivePurchaser() const;
    bool hasRestedSincePurchase() const;
    int stage() const; // 1: it can be opened; 2: it is full
    std::string news() const;
    bool isWindowDue() const;
    int gold() const;
    int sold() const; // of that
    void setGold(int value);
    void readSettings();

    int minProgress_ = 0, maxProgress_ = 0, multiplier_ = 1;
    std::string product_;
    bool hasWonLevel_ = false; // since the window came by itself
};

}
