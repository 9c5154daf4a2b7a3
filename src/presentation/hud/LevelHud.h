// Beside the board: the level's name, what is left of moves or seconds, and the goals.
#pragma once

#include "engine/ui/UiRect.h"
#include "level/session/BaseInGameCycleController.h"
#include "presentation/hud/GoalSign.h"
#include "presentation/hud/LevelNameLabel.h"
#include "presentation/looks/BoardEffects.h"
#include "ui/view/AnimatableLabel.h"

namespace game {

class Popup;

class LevelHud : public Scriptlet {
public:
    static constexpr int fewMoves = 5; // from here on they are shown in red, as are the last 10 seconds
    // And from here on they beat while the player thinks, as those seconds do.
    static constexpr int lastMoves = 3;

    Ref<LevelNameLabel> levelName;
    Ref<AnimatableLabel> counter;
    Ref<SceneNode> done; // takes the counter's place once a won level has used it up
    Ref<Label> counterCaption;
    Ref<UiRect> panel; // grows with the goals where they stand below each other
    Ref<SceneNode> goals;
    Ref<GoalSign> sign; // the template for all

    void show(const Ref<BaseInGameCycleController>& session);
    Ref<GoalSign> signOf(const WinCondition& goal) const; // or none
    // Of the first open goal that such an element counts for.
    Ref<GoalSign> signFor(const std::string& view) const;
    bool awaitsMore() const; // beside what is on its way to the signs

    void shakeCounter(); // there is nothing left
    // So much more is shown only as it arrives.
    void awaitMore(int amount) { onTheWay_ += amount; }
    void receive(int amount);

    void onCreate() override;
    void onStart() override;
    void onFrame() override;
    static void describe(Describe<LevelHud>&);

private:
    static bool isAbove(); // the board, on a tablet
    void makeRoom(const Ref<Popup>& popup);
    void slide(bool isAway);
    void fitPanel();
    void localize();
    void showAmount();
    void onAmountChanged();
    void showCaption();
    void showDone(bool isDone);
    void onGoalReached(const Ref<GoalSign>& sign);

    Ref<BaseInGameCycleController> session_;
    std::shared_ptr<InGameResource> resource_;
    double nextBeat_ = 0; // game time
    int shown_ = 0;       // of it
    int onTheWay_ = 0;    // to its counter
    bool isAway_ = false; // as long as a popup needs its place
    float way_ = 0;       // so far
    Tween sliding_;
    std::vector<Ref<GoalSign>> signs_;
    BoardEffects effects_{nullptr};
};

}
