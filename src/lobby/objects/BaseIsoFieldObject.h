// The base of all that stands on the island's field and can be touched.
#pragma once

#include "core/game.h"
#include "engine/draw/IsoObject.h"
#include "engine/scene/SceneNode.h"

namespace game {

class BaseIsoFieldObject : public Scriptlet {
public:
    Ref<IsoObject> isoObject() const { return node()->get<IsoObject>(); } // absent: it stands on no tiles

    virtual bool isInteractableByClick() const = 0;
    virtual bool isInteractableByHold() const = 0;
    virtual void onPress() {}
    virtual void onHold() {} // in each frame of a long press
    virtual void onReleaseShort() {}
    virtual void onReleaseLong() {}

    static void describe(Describe<BaseIsoFieldObject>&);
};

}
