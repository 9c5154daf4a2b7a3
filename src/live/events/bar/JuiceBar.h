// The juice bar: what bursts in won levels is pressed into glasses, and a queue of three waits for them. The islanders talk
// about it when it opens and when it closes. In the player's first run the first guest can be served at once.
#pragma once

#include "live/events/bar/JuiceBarIdleScenario.h"
#include "live/events/collect/CollectSinglePlayerEvent.h"

namespace game {

class JuiceBar : public CollectSinglePlayerEvent {
public:
    static constexpr const char *firstStart = "juicebar_start", *nextStart = "juicebar_next_start",
                                *endSuccess = "juicebar_end_success", *endFail = "juicebar_end_fail";

    Ref<JuiceBarIdleScenario> idle; // how people stand at the bar; may be absent

    // There is more of it than anybody wants: the lesson asks for other juices.
    const CollectedElementInfo& hintElement() const { return collectedData().back(); }

    void showProgress(Action<> done) override;
    void debugSetProgress(int progress) override; // so many pieces of each kind
    static void describe(Describe<JuiceBar>&);

protected:
    bool startNewEvent() override;
    bool hasStart() const override { return true; }
    void showStart(Action<> done) override;
    void showEnd(Action<> done) override;
    void analyticsStartNewEvent(SinglePlayerEventStarted& event) const override;
    void analyticsDeactivate(SinglePlayerEventStopped& event) const override;
};

}
