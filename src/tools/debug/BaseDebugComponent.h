// Base of the developer panel and its tools. Where the build's profile allows no tools, it takes its node away.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class DebugToolsProvider;
class DebugToolsManager;

class BaseDebugComponent : public Scriptlet {
public:
    static Ref<DebugToolsProvider> toolsProvider();    // the quick menus
    static Ref<DebugToolsManager> debugToolsManager(); // the panel; absent until it is opened in this scene

    void onEnable() override;
    static void describe(Describe<BaseDebugComponent>&);

protected:
    virtual void init() {} // once, a frame after it was first seen

    static inline Ref<Scriptlet> toolsProvider_, debugToolsManager_;

private:
    Steplet pass();

    bool isInitialized_ = false;
};

}
