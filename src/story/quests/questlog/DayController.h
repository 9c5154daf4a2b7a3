#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

struct QuestStateChanged;

// Opens the list of tasks when a quest is over: the bar of the day fills, and the reward comes. It does so once a visit, and
// at the end of each day; otherwise the button of the list calls.
class DayController : public Scriptlet {
public:
    std::string questPopup = "QuestLog/questLogPopup";

    void onCreate() override;
    static void describe(Describe<DayController>&);

private:
    static void teachLooks();
    static bool isLastOfDay(const std::string& questName);
    void onQuestStateChanged(const QuestStateChanged& event);
    Steplet showQuestLog();

    bool wasShown_ = false;
};

}
