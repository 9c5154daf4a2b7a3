// Opens the list of tasks at the end of each day: its bar fills, and the reward comes. Before that nothing breaks into the
// story; the button of the list calls.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

struct QuestStateChanged;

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
};

}
