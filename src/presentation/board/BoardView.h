// The board of a session as the player sees it: a picture for every block and cell, the frame, and what happens between
// them. It goes on the session's node, before or after the board is built.
#pragma once

#include "core/registry/ScriptletPool.h"
#include "engine/base/Random.h"
#include "level/session/FMInGameCycleController.h"
#include "presentation/board/BoardEffects.h"
#include "presentation/board/ElementView.h"

namespace game {

class BoardView : public Scriptlet {
public:
    static constexpr double sectorChangeTime = 0.8; // seconds until the sector before is out of sight

    int LivingViews() const { return livingViews_; }          // those that say farewell included
    static Ref<ElementView> ViewOf(const Scriptlet& element); // of a block or cell; or none

    void FadeFrame(double delay, double seconds); // for good

    void onCreate() override;
    void onFrame() override;
    static void describe(Describe<BoardView>&);

private:
    void showBoard();
    void showSector();
    void hideOldSector();
    void showCell(const Ref<Cell>& cell);
    void showBlock(const Ref<Block>& block);
    void onBlockDestroyed(const Ref<Block>& block, bool isSilent);
    void onCellDestroyed(const Ref<Cell>& cell);
    void onBlockGenerated(const Ref<Block>& block);
    void onFocusChange(const Ref<Block>& block, bool isInFocus);
    void burst(const ElementLook& look, Vec3 place);

    Ref<ElementView> takeView(const Ref<SceneNode>& parent);
    void release(const Ref<ElementView>& view);

    Ref<FMInGameCycleController> session_;
    Ref<InGameGrid> grid_;
    Ref<SceneNode> home_; // of pictures that rest or say farewell
    Ref<SceneNode> frame_, oldFrame_, focus_;
    std::unique_ptr<ScriptletPool<ElementView>> views_;
    std::unique_ptr<BoardEffects> effects_;
    int livingViews_ = 0;
    double nextIdle_ = 0;
    Random chance_{1}; // its own, so that pictures change no game
};

}
