// Plays as a person would: it looks at the board at rest, drags a block, and prefers what serves the goals. In popups it
// presses the largest button, which is the way on. The same seed gives the same game.
#pragma once

#include "level/boosts/LocalBoost.h"
#include "level/bots/BotPlayerGridInputController.h"

namespace game {

class Popup;

class BotPlayer : public Scriptlet {
public:
    static constexpr double patience = 30;      // seconds without a move
    static constexpr double thinkingTime = 1.2; // seconds

    static void playEachLevel(); // from now on one plays in place of a person
    void init(Ref<FMInGameCycleController> session);
    Ref<BotPlayerGridInputController> chooser; // of the swaps, in place of its own taste
    float randomChance = 0;                    // of any swap at all: a weak player has more
    // So often it helps itself once few moves are left.
    void takeTool(const Ref<LocalBoost>& tool, int uses) { tool_ = tool, uses_ = uses; }
    bool isOver() const; // won, lost, or given up
    // What is wrong with the game: that it stands still, or what it left behind. Empty: nothing.
    std::string complaint() const;

    // Its largest button that can be pressed and doesn't lead to the shop; may be absent. What sells for money is closed.
    static Ref<SceneNode> wayOn(const Popup& popup);
    static Ref<SceneNode> closeButton(const Popup& popup); // its own, not that of one below; may be absent

    void onFrame() override;
    static void describe(Describe<BotPlayer>&);

private:
    bool answerPopup();
    bool useTool();
    std::optional<ShuffleDescription> largeMatch() const; // or none
    std::optional<ShuffleDescription> choose(bool onlyMatches = false) const;
    static CellPositions chainOf(const ShuffleDescription& swap);
    float worth(const ShuffleDescription& swap) const;

    Ref<FMInGameCycleController> session_;
    Ref<LocalBoost> tool_;
    int uses_ = 0; // left
    double waitingSince_ = 0, restingSince_ = 0;
    int lastMove_ = -1;
    double lastPress_ = 0; // of a button, in real time
    int step_ = 0;         // of the drag: pressed, moved, released
    Vec2 from_, to_;
};

}
