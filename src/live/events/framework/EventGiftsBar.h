// How far the player is in an event with rewards: a bar with a gift at each mark. Those that were taken are open.
#pragma once

#include "live/events/framework/SinglePlayerEventWithSubTargets.h"

namespace game {

class EventGiftsBar : public Scriptlet {
public:
    Ref<ProgressBarController> bar;
    Ref<SceneNode> gift; // the template, with Closed and Open

    void show(const Ref<SinglePlayerEventWithSubTargets>& event);
    void growFrom(int progress);
    Ref<SceneNode> open(int mark);

    static void describe(Describe<EventGiftsBar>&);

private:
    Ref<SinglePlayerEventWithSubTargets> event_;
    std::map<int, Ref<SceneNode>> gifts_; // by their marks
};

}
