// A person of the island, as far as the field, the saves and the story deal with them.
#pragma once

#include "lobby/world/objects/IsoFieldObject.h"
#include "story/dialogue/IsoActionSequence.h"

namespace game {

class IsoAlive : public IsoFieldObject {
public:
    using OnSequence = Action<Ref<IsoAlive>, IsoActionSequence>;

    virtual bool isLoaded() const = 0;
    bool isCharacterEnabled() const { return node()->isActive(); }
    virtual void enableCharacter(Action<> done) = 0;
    virtual void disableCharacter(Action<> done) = 0;

    // How they look; a time below 0 is the usual one. False when they can't.
    virtual bool setState(const std::string& viewState, float duration) = 0;
    using IsoFieldObject::setState;

    virtual void doActionSequence(const IsoActionSequence& sequence, OnSequence onStart,
                                  OnSequence onComplete) = 0;
    virtual void unloadAllOneShotRigs() {}
    // Whether one was remembered; nothing for those who never do.
    virtual std::optional<bool> hasSavedAnimation() const { return {}; }

    static void describe(Describe<IsoAlive>&);
};

}
