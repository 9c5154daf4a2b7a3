// Makes the views of one resource for a ResourceViewFactoryMap.
#pragma once

#include "engine/assets/Sprite.h"
#include "goods/views/VexelUIResourceView.h"

namespace game {

class ResourceViewFactory : public Scriptlet {
public:
    std::string resourceName;

    virtual Ref<ResourceView> createResourceView(
        const std::string& name, const Ref<SceneNode>& parent, int value,
        const std::optional<Colour>& colour = {}) = 0; // may be absent
    static void describe(Describe<ResourceViewFactory>&);
};

// Copies one view for each.
class VexelUIResourceViewFactory : public ResourceViewFactory {
public:
    Ref<VexelUIResourceView> resourceViewBlueprint;
    Ref<Sprite> sprite; // for the copy's icon; none: it keeps its own
    bool showColor = false;

    Ref<ResourceView> createResourceView(const std::string& name, const Ref<SceneNode>& parent, int value,
                                         const std::optional<Colour>& colour = {}) override;
    static void describe(Describe<VexelUIResourceViewFactory>&);
};

// Uses a view that stands in the scene already.
class ResourceViewSelector : public VexelUIResourceViewFactory {
public:
    Ref<ResourceView> createResourceView(const std::string& name, const Ref<SceneNode>& parent, int value,
                                         const std::optional<Colour>& colour = {}) override;
    static void describe(Describe<ResourceViewSelector>&);
};

}
