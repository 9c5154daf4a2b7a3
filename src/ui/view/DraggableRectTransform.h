// Lets the player, or whoever arranges a screen, move widgets about.
#pragma once

#include "core/game.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiRect.h"

namespace game {

// Follows the finger.
class DraggableRectTransform : public Scriptlet, public virtual IPointer {
public:
    void onDrag(const PointerEvent& event) override;
    static void describe(Describe<DraggableRectTransform>&);
};

// The button on its node makes another widget draggable, once.
class DetachedRectTransform : public Scriptlet {
public:
    Ref<UiRect> objectToDetach;

    void onStart() override;
    virtual void detach();
    static void describe(Describe<DetachedRectTransform>&);
};

// Moves its node out of all others, with the place, turn and size that it had below them.
class PutCanvasToRoot : public Scriptlet {
public:
    void onEnable() override;
    static void describe(Describe<PutCanvasToRoot>&);
};

}
