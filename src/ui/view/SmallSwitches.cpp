/*
 * Answers one occasion each, such as a call, the start or a renderer leaving view, by switching
 * nodes, sending a message, destroying the node or loading a scene. None of them remembers what it
 * did, and none has a way back of its own.
 */
#include "ui/view/SmallSwitches.h"

#include "core/registry/SceneManagerExtended.h"
#include "core/settings/CustomBuildSettings.h"
#include "engine/draw/Renderer.h"

namespace game {

DESCRIBE(UISimpleTogleObjects) {
    d.base<Scriptlet>();
    d.field("activate", &UISimpleTogleObjects::activate);
    d.field("deactivate", &UISimpleTogleObjects::deactivate);
    d.call("Toggle", &UISimpleTogleObjects::toggle);
}
DESCRIBE(VisibleByAllowedNetworks) {
    d.base<Scriptlet>();
    d.field("networks", &VisibleByAllowedNetworks::networks);
}
DESCRIBE(VisionNotifier) {
    d.base<Scriptlet>();
    d.field("objectsToNotify", &VisionNotifier::objectsToNotify);
}
DESCRIBE(DestroyableBlueprint) {
    d.base<Scriptlet>();
    d.call("DestroyBlueprint", &DestroyableBlueprint::destroyBlueprint);
}
DESCRIBE(TemplateNotifier) {
    d.base<Scriptlet>();
    d.field("methods", &TemplateNotifier::methods);
    d.call("DoCalls", &TemplateNotifier::doCalls);
}
DESCRIBE(PanelDisabler) {
    d.base<Scriptlet>();
    d.call("hide", &PanelDisabler::hide);
}
DESCRIBE(SplashScreen) {
    d.base<Scriptlet>();
    d.field("levelName", &SplashScreen::levelName);
    d.call("onAnimComplete", &SplashScreen::onAnimComplete);
}

// Goes one way only: a second call sets the same states again. A node in both lists ends up off,
// since that list comes last.
void UISimpleTogleObjects::toggle() {
    if (!isEnabled()) return;
    for (auto& one : activate)
        if (one) one->setActive(true);
    for (auto& one : deactivate)
        if (one) one->setActive(false);
}

void VisibleByAllowedNetworks::onStart() {
    auto build = CustomBuildSettings::instance();
    // One matching tag is enough. An empty list matches nothing, so the node is hidden in every
    // build.
    bool isAllowed = std::ranges::any_of(networks, [&](auto& one) { return build->haveSocialTag(one); });
    if (!isAllowed) node()->setActive(false);
}

// The node needs a Renderer beside this component. The list is read when the view is left, so
// later changes to it count.
void VisionNotifier::onStart() {
    node()->get<Renderer>()->leftView.add({this, [this] {
                                               for (auto& one : objectsToNotify)
                                                   if (one) one->send("OnSomethingBecameInvisible");
                                           }});
}

void SplashScreen::onAnimComplete() { SceneManagerExtended::loadScene(levelName); }

}
