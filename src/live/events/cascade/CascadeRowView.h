// A row of the Captain's list: what has to be done, what it brings, and a stamp once it is done.
#pragma once

#include "engine/ui/CanvasGroup.h"
#include "goods/views/ResourceViewFactoryMap.h"
#include "live/events/cascade/CascadeThingView.h"

namespace game {

class CascadeRowView : public Scriptlet {
public:
    Ref<CascadeThingView> thing;
    Ref<Label> words;
    Ref<SceneNode> reward, stamp;
    Ref<SceneNode> nowObject; // marks what has to be done now
    Ref<CanvasGroup> content; // is pale when it comes later

    void show(const CascadeSinglePlayerEvent& event, int stage, const Ref<ResourceViewFactoryMap>& gifts);
    void stampIt(); // it has just been done

    static void describe(Describe<CascadeRowView>&);
};

}
