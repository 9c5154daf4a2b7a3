// Something that a lesson can show: a node, and the button on it.
#pragma once

#include "core/game.h"
#include "engine/ui/Button.h"

namespace game {

class ITutorialObject {
public:
    virtual ~ITutorialObject() = default;
    virtual Ref<SceneNode> sceneNode() const = 0;
    virtual Ref<Button> button() const = 0;
    virtual Ref<Button> closeButton() const = 0;
    virtual Ref<SceneNode> pointerTransform() const = 0; // where a pointer aims; may be absent
};

}
