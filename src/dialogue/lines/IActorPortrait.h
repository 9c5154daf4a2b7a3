// The face of somebody who speaks.
#pragma once

#include "dialogue/IActorPortraitFactory.h"

namespace game {

class IActorPortrait {
public:
    virtual ~IActorPortrait() = default;

    virtual Ref<SceneNode> sceneNode() const = 0;
    virtual int currentPortrait() const = 0; // counted from 0; -1 when none is shown
    virtual void setPortrait(int pic) = 0;   // a mood, from 1; what there is none of shows the first
    virtual void disablePortrait() = 0;      // takes it off the screen
};

// Where a person's bubble is anchored.
class IBarkBlobPosition {
public:
    virtual ~IBarkBlobPosition() = default;
    virtual Ref<SceneNode> barkPosition() const = 0;
    virtual Ref<SceneNode> blobPosition() const = 0;
};

// A face that lives: beside the interfaces above, for a conversation's screen.
class ILivingPortrait {
public:
    virtual ~ILivingPortrait() = default;
    virtual void speak(bool isSpeaking) = 0;               // the mouth moves while letters appear
    virtual void playGesture(const std::string& name) = 0; // "waves"; see dialogue scripts
};

}
