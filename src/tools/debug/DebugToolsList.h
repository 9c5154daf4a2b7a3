// A quick menu of tools. DebugToolsProvider shows the one of the present kind of scene.
#pragma once

#include "tools/debug/BaseDebugComponent.h"

namespace game {

class DebugToolsList : public BaseDebugComponent {
public:
    virtual void showMenu() { node()->setActive(true); }
    virtual void hideMenu() { node()->setActive(false); }
    virtual void close();
    virtual void onToolUsed() {} // one of its tools has done its work
    static void describe(Describe<DebugToolsList>&);
};

}
