// A place, or a person, where people find something to do if its node has a DynamicIdleContainer.
#pragma once

#include "lobby/characters/DynamicIdleContainer.h"
#include "lobby/objects/BaseIsoFieldObject.h"

namespace game {

class IsoIdleObject : public BaseIsoFieldObject {
public:
    Ref<DynamicIdleContainer> idleContainer() const { return node()->get<DynamicIdleContainer>(); }
    virtual bool isInteractableByIdle() const { return true; }

    bool isInteractableByClick() const override { return true; }
    bool isInteractableByHold() const override { return false; }
    void onReleaseShort() override; // sends the main character here

    void onStart() override;
    static void describe(Describe<IsoIdleObject>&);
};

}
