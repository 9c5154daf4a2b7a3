// Base of tools that belong to the scene in which they were made. One that was pulled out of the panel hides in others, and
// loads anew when its scene is back.
#pragma once

#include "tools/debug/BaseDebugComponent.h"
#include "ui/view/DraggableRectTransform.h"

namespace game {

class DebugSceneDependedTool : public BaseDebugComponent {
public:
    void onEnable() override;
    static void describe(Describe<DebugSceneDependedTool>&);

protected:
    void init() override;
    virtual Steplet loadingSteplet() = 0;
    virtual void turnOff() = 0; // its scene is being left

private:
    void onActiveSceneChanged();
    void onUnloadScene(const std::string& next, const std::string& previous);
    void load();
    Steplet loadOnce();

    std::string initSceneName_;
    bool mustLoad_ = false;
    Steplet loading_;
};

}
