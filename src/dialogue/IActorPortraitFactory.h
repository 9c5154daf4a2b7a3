// On the template of somebody who speaks: gives their face.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class IActorPortraitFactory {
public:
    virtual ~IActorPortraitFactory() = default;
    virtual Ref<SceneNode> getBlueprint() const = 0;
};

}
