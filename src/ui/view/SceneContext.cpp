/*
 * Each context switches its own objects, and the static call goes over all contexts in the scene,
 * so no list of them is kept.
 */
#include "ui/view/SceneContext.h"

#include "engine/scene/Scenes.h"

namespace game {

DESCRIBE(SceneContext) {
    d.base<Scriptlet>();
    d.field("contextName", &SceneContext::contextName);
    d.field("activeObjects", &SceneContext::activeObjects);
}

void SceneContext::onCreate() { setActive(Scenes::findAll<SceneContext>()[0] == this); }

void SceneContext::setActive(bool value) {
    isActive_ = value;
    activeObjects.setStatus(value);
}

// What ends goes off first, so that both never share the screen.
void SceneContext::setActiveContext(const std::string& nextContext) {
    // From island to "house", the first pass switches off the island and the second switches on
    // each context named "house".
    for (bool value : {false, true})
        for (auto& context : Scenes::findAll<SceneContext>())
            if ((context->contextName == nextContext) == value) context->setActive(value);
}

}
