// Tells how a level goes: each quarter of its goals, the moves, the popups around it, and where it was lost.
#pragma once

#include "level/Events.h"
#include "level/board/AbstractInGameCycleController.h"
#include "ui/popups/Popup.h"

namespace game {

class IngameEventsTracker : public Scriptlet {
public:
    static constexpr std::array<float, 4> winConditionProgressMilestones{0.25f, 0.5f, 0.75f, 1};

    void onStart() override;
    void onDestroy() override;
    static void describe(Describe<IngameEventsTracker>&);

private:
    void onBegun(); // a level, or the same one again
    void onWinConditionProgressChanged();
    void onGameResultChange(GameResult previous, GameResult current);
    void onFinishStep();
    void onPopup(Ref<Popup> popup);
    void onBlob(const BlobDisplayed& event);
    void onRestored(const InGameResourceRestored& event);

    float progress() const; // with a line in the log when there is nothing to reach
    void sendProgress(const std::string& status, size_t milestone, std::optional<int> score = {}) const;
    void sendDesign(const std::string& subCategory, const std::string& category = "Progression",
                    const std::string& eventId = "INITME") const;

    Ref<AbstractInGameCycleController> session_;
    std::vector<std::shared_ptr<WinCondition>> winConditions_; // the required ones
    size_t reported_ = 0;                                      // milestones
    int userStep_ = 0;
};

}
