// Explains one thing of a level: the board is dark but for some positions, a hand shows the swap, and only that can be
// done. It goes with the next move, or by a tap where no move is asked for.
#pragma once

#include "core/i18n/UILocalize.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiRect.h"
#include "level/session/FMInGameCycleController.h"
#include "models/ingame/InGameHintNewModel.h"
#include "presentation/hints/HintMask.h"

namespace game {

class InGameHintBlob : public Scriptlet {
public:
    Ref<HintMask> mask;
    Ref<UiRect> bubble;
    Ref<UILocalize> hintMessageLabel;
    Ref<SceneNode> finger, okBtn, skipBtn;
    bool isSkipTutorial = false; // the player wants no more of them

    void init(const InGameHintNewModel& hint, const Ref<FMInGameCycleController>& session);
    void pointAt(const UiRect& widget); // beside the board
    Event<Ref<InGameHintBlob>> closed;

    void onOkBtnClick();
    void onSkipBtnClick();

    void onDestroy() override;
    static void describe(Describe<InGameHintBlob>&);

private:
    static constexpr float round = 2; // seconds, of the hand

    void arrange();
    void placeWords();
    Rect areaOf(const Rect& inWorld) const; // in the units of the HUD
    bool isPointing() const;
    void point(std::vector<Vec3> path);
    void moveHand(float seconds);
    void close();

    Ref<FMInGameCycleController> session_;
    InGameHintNewModel hint_;
    Vec2 wideSize_;           // of the words over the board
    std::vector<Vec3> path_;  // of the fingertip
    std::vector<Lock> locks_; // of the input, the usual hints and the clock
    bool isClosing_ = false;
};

}
