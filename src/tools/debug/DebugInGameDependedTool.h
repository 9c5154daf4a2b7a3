// Base of tools that are aimed at the places of a running level's board. While one is on, the player's own moves rest.
#pragma once

#include "engine/ui/Button.h"
#include "level/session/FMInGameCycleController.h"
#include "tools/debug/BaseDebugComponent.h"

namespace game {

class DebugInGameDependedTool : public BaseDebugComponent {
public:
    Ref<Button> activateButton;
    Colour activeColor{1, 0, 0}, passiveColor{1, 1, 1, 0.25f};

    bool isActivated() const { return isActivated_; }
    void onClickActivateButton();

    void onEnable() override;
    void onDestroy() override;
    static void describe(Describe<DebugInGameDependedTool>&);

protected:
    void init() override;
    virtual void onClickActivateButtonInternal() { turn(!isActivated_); }
    virtual void onTouchUp(const Ref<CellPosition>&) {}
    virtual void onNewInGameSceneLoaded() {} // the level runs
    void tint(const Button& button, bool isOn) const;

    const Ref<FMInGameCycleController>& inGameCycleController() const { return level_; } // once it runs
    Ref<InGameGrid> grid() const { return level_ ? level_->grid() : nullptr; }

private:
    void onActiveSceneChanged();
    void await();
    Steplet waitForLevel();
    void turn(bool on);
    void hearTouches(bool on);

    std::string initSceneName_;
    Ref<FMInGameCycleController> level_;
    bool isActivated_ = false;
    Steplet waiting_;
    Lock swaps_;
};

}
