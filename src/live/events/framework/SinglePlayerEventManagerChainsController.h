// Events that follow each other, each for its own time and after a pause, and the first again after the last. All are copies of
// one blueprint: what makes them differ stands in their parameters. Where the chain stands is stored, also during a pause.
#pragma once

#include "core/json/JSONNode.h"
#include "core/steplets/NotScriptletTimer.h"
#include "live/events/framework/SinglePlayerManagerExtension.h"

namespace game {

class SinglePlayerEventManagerChainsController : public SinglePlayerManagerExtension {
public:
    static constexpr const char *templatePath = "live/chain/Event", *settingsKey = "SPEventsChainSettings";

    void init(SinglePlayerEventManager& manager, const SinglePlayerEventsCalendar& calendar) override;
    void tryActivateEvents() override;
    void followOtherDevices(const std::set<std::string>& prefs) override {
        if (prefs.contains(settingsKey)) readChainSettings();
    }
    static void describe(Describe<SinglePlayerEventManagerChainsController>&);

private:
    int setupChainSettings(int index); // the pause before that event, in seconds
    void readChainSettings();
    void saveChainSettings() const;
    bool isPausing();
    void tryAddEventInChain();
    void startChainTimeoutOnEventDeactivate(Ref<BaseSinglePlayerEvent> event);
    void onChainCooldownTimeout(ITimer*);

    JSONNode chainSettings_; // "index", "name"; "cooldown": when the pause before it ends, while there is one
    std::shared_ptr<NotScriptletTimer> chainCooldownTimer_;
};

}
