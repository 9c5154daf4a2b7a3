// Shows some popups one after another. It ends early with one that can't open.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class PopupScenario : public Scriptlet {
public:
    std::vector<std::string> popupNames;
    float showDelay = 0; // seconds of real time between two

    Event<PopupScenario*> scenarioCompletedEvent, scenarioCanceledEvent;

    void runScenario(); // once

    static void describe(Describe<PopupScenario>&);

private:
    void showNextPopup();
    void onHidePopupEvent();
    void complete() { scenarioCompletedEvent.raise(this); }
    void cancel() { scenarioCanceledEvent.raise(this); }

    std::optional<std::deque<std::string>> popupNameQueue_;
};

}
