/*
 * Raises the pictures of what unmet required goals still want above a dark veil, sets a pulsing
 * glow behind each such position and keeps that up until time is over or the screen is touched. It
 * is a coroutine: it hands control back on each turn of its waiting loop, and the list of borrowed
 * pictures lives in its locals meanwhile. Veil and HUD are optional, and the show runs without
 * them.
 */
#include "presentation/scenarios/NearLoss.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/assets/Assets.h"
#include "engine/device/Input.h"
#include "engine/scene/Time.h"
#include "level/goals/WinCondition.h"
#include "presentation/board/BlockView.h"
#include "presentation/board/CellView.h"
#include "presentation/hud/LevelHud.h"
#include "presentation/looks/BoardVeil.h"
#include "presentation/looks/LevelSounds.h"

namespace game {

namespace {

constexpr double pulse = 0.3; // seconds, there and back

// Above the veil, in their own order. The ground comes along only where it is wanted.
std::vector<Ref<SpriteRenderer>> picturesAt(const CellPosition& position, const WinCondition& goal) {
    std::vector<Ref<SpriteRenderer>> pictures;
    for (auto& cell : position.cells())
        if (auto view = cell->view.as<CellView>(); view && goal.isMatchedTarget(cell->cellModel->view))
            pictures.push_back(view->picture());
    // Unlike cells, blocks aren't matched against the goal: the whole stack is lifted together.
    for (auto& block : position.blockStack())
        if (auto view = block->view.as<BlockView>()) pictures.push_back(view->picture());
    return pictures;
}

}

Steplet NearLoss::show(Ref<AbstractInGameCycleController> session) {
    struct Shining {
        Ref<SpriteRenderer> picture;
        SortingLayer layer;
        int order;
    };
    std::vector<Shining> shining;
    auto lights = SceneNode::create("Missing", session->node());
    for (auto& goal : session->currentWinConditions()) {
        // Optional goals and those already met get no light.
        if (!goal->winConditionModel->required || goal->checkOnWin()) continue;
        for (auto& position : session->grid()->currentSector().allCellPositionList()) {
            if (!goal->isLeftAt(*position)) continue;
            auto light = SceneNode::create("Light", lights)->add<SpriteRenderer>();
            light->sprite = Assets::load<Sprite>("effects/glow");
            light->colour = {1, 0.95f, 0.77f};
            light->sortingLayer = "blocks";
            light->sortingOrder = BoardVeil::order + 1;
            light->node()->setPosition(position->node()->position());
            Tween::scale(light->node(), 1.6f, pulse / 2).from(1).ease(Ease::InOutSine).pingPong(2);
            for (auto& picture : picturesAt(*position, *goal)) {
                shining.push_back({picture, picture->sortingLayer, picture->sortingOrder});
                picture->sortingLayer = "blocks";
                // Added, not set, so that pictures keep their order among themselves: an own order
                // of 0 lands just above the glow, which has BoardVeil::order + 1, and an own order
                // of 3 lands three higher.
                picture->sortingOrder += BoardVeil::order + 2;
                Tween::scale(picture->node(), 1.12f, pulse / 2).from(1).ease(Ease::InOutSine).pingPong(2);
            }
        }
    }
    auto veil = S::di<BoardVeil>();
    if (veil) veil->show({0.02f, 0.08f, 0.2f, 0.45f}, 0.15, seconds, 0.2);
    if (auto hud = S::di<LevelHud>()) hud->shakeCounter();
    LevelSounds::play("near_loss");

    double end = Time::now() + seconds;
    while (Time::now() < end && !Input::wentDown()) co_yield nullptr;
    // The parent of all glows, so one call removes them.
    destroy(lights);
    for (auto& [picture, layer, order] : shining) {
        picture->sortingLayer = layer;
        picture->sortingOrder = order;
    }
    // A touch may have ended the wait early, so the veil can't be left to its own timing.
    if (veil) veil->hide(0.25);
}

}
