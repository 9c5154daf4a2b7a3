// Makes the bubbles of a controller and clears them away once they are over.
#pragma once

#include "engine/scene/SceneNode.h"
#include "level/bubbles/Blob.h"

namespace game {

class BlobFactory : public Scriptlet {
public:
    virtual Ref<Blob> createBlob() = 0; // null: there is none to show

protected:
    static Ref<Blob> makeOnce(const Ref<SceneNode>& blueprint, const Ref<SceneNode>& parent = {}) {
        auto blob = instantiate(blueprint, parent)->get<Blob>();
        blob->destroyedEvent.add({blob, [](const Ref<Blob>& over) { destroy(over->node()); }});
        return blob;
    }
};

}
