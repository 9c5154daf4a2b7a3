// A torn photograph: each level that is won brings back a piece, and some come with a box. Nothing of it goes when the last piece
// is there: whoever has it looks at it until the event's time is over.
#pragma once

#include "live/events/framework/SinglePlayerEventWithLevelsPack.h"

namespace game {

class PuzzleEvent : public SinglePlayerEventWithLevelsPack {
public:
    // How many won levels the player has seen in the event's window.
    int lastShownLevel() const { return getIntUserDataValue(lastShownKey, 0); }
    void setLastShownLevel(int level) { setIntUserDataValue(lastShownKey, level); }
    bool isWin() const { return lastShownLevel() < levelsProgress(); } // there is something new

    void debugSetProgress(int progress) override;
    static void describe(Describe<PuzzleEvent>&);

protected:
    bool startNewEvent() override;
    std::vector<std::string> runPrefs() const override;
    void onAllWon() override {}
    bool hasSummary() const override { return levelsProgress() > 0 && levelsProgress() < maxProgress(); }
    void doNonRewardAction(Action<> done) override;
    void openRewardPopup(Action<> onClosed) override { openEventPopup(mainPopupName, std::move(onClosed)); }

private:
    static constexpr const char* lastShownKey = "LastShownLevel";
};

}
