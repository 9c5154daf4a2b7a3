// The board of a session as the player sees it: a picture for every block and cell, the frame, and what happens between
// them. It goes on the session's node before the board is loaded.
#pragma once

#include "level/session/FMInGameCycleController.h"
#include "presentation/board/BoardFrame.h"
#include "presentation/board/ElementViewFactory.h"
#include "presentation/looks/BoardEffects.h"
#include "presentation/looks/ElementLooks.h"
#include "presentation/looks/Silhouettes.h"

namespace game {

class BoardView : public Scriptlet {
public:
    Silhouettes silhouettes; // of what stands on the board
    BoardFrame frame;

    int livingViews() const { return factory_->busy(); }

    void letBlocksIn(); // at the beginning
    void burst(const ElementLook& look, Vec3 place);
    void throwOff(const Ref<Sprite>& part, Vec3 place); // of something that was hit
    void greet(const Block& bonus);                     // that has just come to be
    void showFocus(const LifeRef<Block>& block);        // the one that the player has chosen, or none
    void fadeFrame(double delay, double seconds);       // for good

    void onCreate() override;
    void onFrame() override;
    static void describe(Describe<BoardView>&);

private:
    void showBoard();
    void showFrames();
    void showReach();
    void onMatch(const CellPositions& positions);
    void onSwap(const Ref<CellPosition>& first, const Ref<CellPosition>& second, bool goesBack);
    void onPullRefused(const Ref<CellPosition>& position, IntVector2 way);
    void onMatchCovered(const CellPositions& covered);

    Ref<FMInGameCycleController> session_;
    Ref<InGameGrid> grid_;
    Ref<SceneNode> home_;                // of pictures that rest or say farewell
    std::vector<Ref<SceneNode>> frames_; // one for each sector
    Ref<SceneNode> scenery_;             // water, ways and marks, each in sight with its sector
    Ref<SceneNode> focus_;
    LifeRef<Block> chosen_;
    Ref<SceneNode> reach_; // the light on what the chosen bonus would take, or none
    Ref<ElementViewFactory> factory_;
    std::unique_ptr<BoardEffects> effects_;
    double lastGreeting_ = -1; // game time
};

}
