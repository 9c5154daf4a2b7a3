// A panel at the side of the screen with the quests that have begun, from which each can be done. It comes when a quest has
// gone on, after the conversation that follows.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

struct QuestStateChanged;

class NewQuestItem : public Scriptlet {
public:
    std::string questName, toLessRumPopupName = "notEnoughStarsPopup";

    void onClick();
    static void describe(Describe<NewQuestItem>&);
};

class NewQuestGrid : public Scriptlet {
public:
    enum class QuestGridState { Hidden, Waiting, Appearing, Showing, Disappearing };
    static constexpr double longestWait = 5; // seconds in which a conversation may begin

    std::vector<Ref<NewQuestItem>> questItems;
    float showingTime = 3, movingDuration = 0.3f; // seconds

    QuestGridState gridState() const { return gridState_; }
    void showPanel();
    void hidePanel();

    void onCreate() override;
    static void describe(Describe<NewQuestGrid>&);

private:
    void onQuestStateChanged(const QuestStateChanged& event);
    void fill();
    Steplet waitForConversation();

    QuestGridState gridState_ = QuestGridState::Hidden;
    Steplet waiting_;
};

}
