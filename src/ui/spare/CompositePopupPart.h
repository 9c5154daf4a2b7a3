// A part of a popup that is built from several: it tells when it is ready to be seen.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class CompositePopupPart : public Scriptlet {
public:
    Event<Ref<CompositePopupPart>> partInitialized;

    virtual void init(const Value& initParams) = 0;
    static void describe(Describe<CompositePopupPart>&);

protected:
    void sendInitializedEvent() { partInitialized.raise(this); }
};

class NoInitCompositePopupPart : public CompositePopupPart {
public:
    void init(const Value&) override { sendInitializedEvent(); }
    static void describe(Describe<NoInitCompositePopupPart>&);
};

}
