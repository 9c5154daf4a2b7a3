// What stands on the island for an event, as its `decoration`, while there is something to win. A tap opens the event's
// window. Its node needs a collider.
#pragma once

#include "core/util/IInjectableOf.h"
#include "live/events/framework/BaseSinglePlayerEvent.h"
#include "lobby/objects/BaseIsoFieldObject.h"

namespace game {

class EventIcon : public BaseIsoFieldObject, public IInjectableOf<Ref<BaseSinglePlayerEvent>> {
public:
    Ref<SceneNode> sprite; // what is seen of it

    void inject(Ref<BaseSinglePlayerEvent> event) override { eventController_ = std::move(event); }

    bool isInteractableByClick() const override { return sprite->isActive(); }
    bool isInteractableByHold() const override { return false; }
    void onReleaseShort() override { eventController_->showProgressExternal(); }

    void onFrame() override;
    static void describe(Describe<EventIcon>&);

private:
    Ref<BaseSinglePlayerEvent> eventController_;
};

}
