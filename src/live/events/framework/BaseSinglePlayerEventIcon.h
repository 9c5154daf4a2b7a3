// The icon of an event beside the island: how much time is left, and how far the player is. A tap opens the event's window.
// After a level its bar grows from what the player saw last, as a step of the lobby's queue.
#pragma once

#include "core/util/IInjectableOf.h"
#include "data/prefs/PersistentJsonData.h"
#include "live/events/framework/BaseSinglePlayerEvent.h"
#include "lobby/panels/BaseLobbyIcon.h"

namespace game {

class BaseSinglePlayerEventIcon : public BaseLobbyIcon, public IInjectableOf<Ref<BaseSinglePlayerEvent>> {
public:
    Ref<ProgressBarController> progressBarController; // optional

    void inject(Ref<BaseSinglePlayerEvent> event) override;

    void onEnable() override;
    void onDisable() override;
    void onDestroy() override;
    static void describe(Describe<BaseSinglePlayerEventIcon>&);

protected:
    virtual std::shared_ptr<ITimer> eventTimer() const { return singleEvent_->timer(); }
    virtual void onActivateEvent();
    virtual void onDeactivateEvent();
    virtual Steplet progressChanged(int oldProgress); // shows how it grows
    virtual void updateView() {}                      // something else has changed

    const Ref<BaseSinglePlayerEvent>& singleEvent() const { return singleEvent_; }

private:
    void onActivate(Ref<BaseSinglePlayerEvent>) { onActivateEvent(); }
    void onDeactivate(Ref<BaseSinglePlayerEvent>) { onDeactivateEvent(); }
    void onSomethingChanged();
    void showBar();
    Steplet showProgress(int oldProgress);
    void finishScenario();

    Ref<BaseSinglePlayerEvent> singleEvent_;
    std::unique_ptr<PersistentJsonData> iconData_;
    Action<> finishScenario_;
};

}
