// The voyage "Nearly round the world". Won levels bring miles, and miles take a paper boat from stop to stop. At each stop lie
// two gifts: one for everybody and one for who has the ticket, which also gives eight lives until the voyage ends.
//
//   "battlePass": {"stages": [4, 5, 6], "scoreTable": [3, 2]}      miles from stop to stop; what a win brings at the first try,
//                                                                  at the second; later 1
//
// A run keeps the amounts with which it began. Miles count once the player has come aboard, on this voyage or an earlier one.
// A stop is reached when the boat has sailed there: completeStage(), which the chart calls, and the end of the voyage. D::i
// finds it.
#pragma once

#include "goods/billing/PurchaseJournal.h"
#include "live/events/framework/RuxaBaseSinglePlayerEvent.h"
#include "lobby/avatars/IAvatarContainer.h"

namespace game {

class BattlePassEvent : public RuxaBaseSinglePlayerEvent, public IUserAvatarDecorator {
public:
    static constexpr int mostStages = 31;
    static constexpr const char *ticketResource = "battlePassTicket", *tutorName = "TutorCompleted";
    // Of the stored progress.
    static constexpr const char *stageKey = "stage", *endKey = "EndDateTime", *ticketKey = "goldenTicket",
                                *endPaidKey = "endPaid";

    std::string goldenTicketProductName; // what a store sells; it gives the resource above
    int lifesGoldenStatusValue = 8;      // so many lives fit with the ticket

    // Stops are counted from 0, the harbour.
    int stagesCount() const { return int(stagesTargets_.size()); }
    int currentStageIndex() const { return currentStageIndex_; } // the last stop that was reached
    int maxProgress() const override;                            // miles from there to the next one
    bool isAllStagesCompleted() const { return currentStageIndex_ >= stagesCount(); }
    bool needToCompleteStage() const { return !isAllStagesCompleted() && levelsProgress() >= maxProgress(); }
    bool completeStage(); // false: it's too far, or there is none

    // Miles.
    int rewardForAttempt(int attempt) const;
    int scoreReward() const { return rewardForAttempt(attemptNumber_); }    // before the first move of a try
    int prevReward() const { return rewardForAttempt(attemptNumber_ - 1); } // after it
    void incrementAttempt();
    void inGameWin();
    void addScore(int score); // of a tournament, for example
    // Else addScore() does nothing. They also count once time has run out, until the end has paid what was reached.
    bool takesMiles() const;
    int curProgress() const { return curProgress_; } // that the icon on the island has yet to show
    void afterShowProgress() { curProgress_ = 0; }
    bool isNotReadyForIngame() const { return isFinished() || !takesMiles(); } // no level counts
    int lastShowedProgress() const; // miles that the chart has shown
    void setLastShowedProgress(int miles);

    // Gifts.
    std::shared_ptr<ProductModel> rewardProduct(int index, bool isGold) const; // null: there is none
    bool isRewardReceived(int index, bool isGold) const;
    bool rewardCanBeReceived(int index, bool isGold) const;
    virtual bool receiveReward(int index, bool isGold); // false: it wasn't paid
    bool isAllAvailableRewardsReceived() const;
    bool isAllRewardsReceived() const; // of both rows
    // What came by itself at the end, as one sum.
    std::shared_ptr<ProductModel> fakeTotalRewardProduct() const;

    // Else its window doesn't open by itself, and nobody is sold a ticket.
    bool isWorthSailing() const { return levelsAhead() >= 4; }

    // The ticket.
    bool isGoldStatus() const { return isGoldStatus_; }
    Event<> goldenTicketBought;
    bool needGoldenFrame() const override { return isGoldStatus_; } // round the player's face

    bool isStartShown() const { return getIntUserDataValue(startPopupKey, 0); }
    bool isEventAccepted() const { return getIntUserDataValue(acceptedKey, -1) == 1; }
    void acceptEvent() { setIntUserDataValue(acceptedKey, 1); }
    bool isTutorCompleted() const;

    void init() override;
    bool isReadyToActivate() const override;
    void onSceneChanged() override;
    bool deactivate() override;
    void showProgressExternal() override;
    int doneInRun() const override { return currentStageIndex_; }
    int allInRun() const override { return stagesCount(); }
    bool isTargetLevel(const LvlModel&) const override { return true; } // all bring miles
    std::string getPreLosePopupName() const override;
    void debugSetProgress(int progress) override; // so many miles from the harbour on
    static void describe(Describe<BattlePassEvent>&);

protected:
    bool hasStart() const override { return RuxaBaseSinglePlayerEvent::hasStart() && isWorthSailing(); }
    bool startNewEvent() override;
    bool loadEventProgress() override;
    JSONNode writeProgress() const override;
    std::vector<std::string> runPrefs() const override;
    SharedRun::Amounts amounts(int levelsProgress) const override;
    int storedLevels(const SharedRun& run) const override;
    void onReallyActivated() override;
    void payWhatIsDue(Action<> done) override;
    bool isAnythingDue() const override { return !isEndPaid_; }
    void payUnseen() override;
    virtual std::shared_ptr<ProductModel> findReward(const std::string& productName) const;

private:
    static constexpr const char *acceptedKey = "Accepted", *oldCapacityKey = "life";
    struct Gifts { // of one row; a bit for each stop
        unsigned received = 0, cameByItself = 0;
    };

    bool readSettings();
    int milesToStage() const; // from the harbour to the last stop that was reached
    std::string missingPart() const;
    std::string claimId(int index, bool isGold) const;
    void saveMiles(int miles);
    void planReminder() const;
    void receiveAllRewards();
    void onPurchase(const PurchaseJournal::Bought&) { takeTicket(); }
    bool hasUseForTicket() const;
    void takeTicket();
    UDModifications lifeCapacity(bool isRaised) const;
    static std::string rewardName(int index, bool isGold);

    std::vector<int> stagesTargets_, attemptScoresTable_;
    int currentStageIndex_ = 0, attemptNumber_ = 0, curProgress_ = 0;
    bool isGoldStatus_ = false, isEndPaid_ = false;
    Gifts gifts_[2]; // for everybody, for who has the ticket
};

}
