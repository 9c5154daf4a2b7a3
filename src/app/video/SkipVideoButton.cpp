/*
 * Registers the button with its scene's components, then hides it until a video starts to play.
 */
#include "app/video/SkipVideoButton.h"

#include "core/registry/SceneComponentProvider.h"

namespace game {

DESCRIBE(SkipVideoButton) {
    d.base<Scriptlet>();
    d.call("OnClick", &SkipVideoButton::onClick);
}

void SkipVideoButton::onCreate() {
    SceneComponentProvider::registerComponent<SkipVideoButton>(this);
    hide();
}

}
