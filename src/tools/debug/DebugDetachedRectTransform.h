// Pulls a tool out of the panel: it can be dragged then, and outlives it. The cross puts it back, or ends it.
#pragma once

#include "ui/view/DraggableRectTransform.h"

namespace game {

class DebugDetachedRectTransform : public DetachedRectTransform {
public:
    Ref<Button> destroySelfButton;

    void detach() override;
    void restoreParent();

    void onCreate() override;
    static void describe(Describe<DebugDetachedRectTransform>&);

private:
    static constexpr float titleMiddle = 22; // below the upper edge

    Ref<DraggableRectTransform> draggable_;
    Ref<SceneNode> previousParent_;
};

}
