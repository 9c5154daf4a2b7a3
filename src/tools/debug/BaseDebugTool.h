// Base of tools that do one thing at a press, and then give the screen back to the menu from which they came.
#pragma once

#include "engine/base/Action.h"
#include "tools/debug/BaseDebugComponent.h"

namespace game {

class BaseDebugTool : public BaseDebugComponent {
public:
    // What a press does: it stores its work and calls this. The work ends with completeAction().
    void activateTool();
    virtual void onMessageClosed() { completeAction(); }
    virtual void toolAction() { currentActivateAction(); }
    virtual void completeAction();
    static void describe(Describe<BaseDebugTool>&);

protected:
    void activateTool(Action<> work);

    Action<> currentActivateAction;
};

}
