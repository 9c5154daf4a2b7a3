#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

struct QuestStateChanged;

// Opens the list of tasks when a quest is over, once a visit: the bar of the day fills, and the reward comes. Later in the
// same visit the button of the list calls.
class DayController : public Scriptlet {
public:
    std::string questPopup = "QuestLog/questLogPopup";

    void onCreate() override;
    static void describe(Describe<DayController>&);

private:
    void onQuestStateChanged(const QuestStateChanged& event);

    bool wasShown_ = false;
};

}
