// Components that show, hide or end something when a button or an animation tells them to.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"
#include "ui/view/EventDelegate.h"

namespace game {

class UISimpleTogleObjects : public Scriptlet {
public:
    std::vector<Ref<SceneNode>> activate, deactivate;
    void toggle(); // unless it is switched off
    static void describe(Describe<UISimpleTogleObjects>&);
};

// Hides its node in builds that allow none of these social networks.
class VisibleByAllowedNetworks : public Scriptlet {
public:
    std::vector<std::string> networks;
    void onStart() override;
    static void describe(Describe<VisibleByAllowedNetworks>&);
};

// Sends "OnSomethingBecameInvisible" when its renderer has left the view of every camera.
class VisionNotifier : public Scriptlet {
public:
    std::vector<Ref<SceneNode>> objectsToNotify;
    void onStart() override;
    static void describe(Describe<VisionNotifier>&);
};

class DestroyableBlueprint : public Scriptlet {
public:
    void destroyBlueprint() { destroy(node()); }
    static void describe(Describe<DestroyableBlueprint>&);
};

class TemplateNotifier : public Scriptlet {
public:
    EventDelegate methods;
    void doCalls() { methods.execute(); }
    static void describe(Describe<TemplateNotifier>&);
};

class PanelDisabler : public Scriptlet {
public:
    void hide() { node()->setActive(false); }
    static void describe(Describe<PanelDisabler>&);
};

// Leads to a scene when its animation is over, without a loading screen.
class SplashScreen : public Scriptlet {
public:
    std::string levelName;
    void onAnimComplete();
    static void describe(Describe<SplashScreen>&);
};

}
