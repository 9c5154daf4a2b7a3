/*
 * Lays a tile with foam edges on each place that the water controller names, then gives the plain
 * cells of belts the picture of a raft. The grid's node must carry a WaterViewController, and the
 * cells must have their views already, as the rafts replace a sprite in them.
 */
#include "presentation/board/WaterTiles.h"

#include "engine/assets/Assets.h"
#include "level/mechanics/WaterViewController.h"
#include "presentation/board/AreaBorders.h"
#include "presentation/board/CellView.h"

namespace game {

void WaterTiles::build(const InGameGrid& grid, const Ref<SceneNode>& parent) {
    auto controller = grid.node()->get<WaterViewController>();
    const std::vector<Ref<Sprite>> foam{Assets::load<Sprite>("board/water_foam"),
                                        Assets::load<Sprite>("board/water_foam_corner_out"),
                                        Assets::load<Sprite>("board/water_foam_corner_in")};
    // The list must not be empty. Water may lie where the grid has no position to ask, so each
    // tile is placed by its distance in cells from this one.
    auto any = grid.globalCellPositionList().front(); // from which the places of holes are measured
    for (IntVector2 place : controller->water()) {
        auto tile = SceneNode::create("Water", parent)->add<SpriteRenderer>();
        // Two pictures alternate like a chessboard; for a negative odd sum the remainder is -1,
        // which still counts as odd.
        tile->sprite = Assets::load<Sprite>((place.x + place.y) % 2 ? "board/water_a" : "board/water_b");
        tile->sortingOrder = -2;
        IntVector2 way = place - IntVector2(*any);
        tile->node()->setPosition(any->node()->position() +
                                  Vec3(float(way.x) * grid.cellWidth, float(way.y) * grid.cellHeight, 0));
        // Each tile has borders of its own, and they must be dressed with the foam before they are
        // shown.
        AreaBorders edges;
        edges.dress(*tile, foam);
        edges.show(place, [&](IntVector2 near) { return controller->isWater(near); });
    }
    // Only cells with a SimpleCellModel and a CellView change; other cells on a belt keep their
    // picture.
    for (auto& position : grid.globalCellPositionList())
        for (auto& cell : position->cells())
            if (auto view = cell->view.as<CellView>();
                position->inConveyer && view && dynamic_cast<const SimpleCellModel*>(cell->cellModel.get()))
                view->picture()->sprite = Assets::load<Sprite>("board/raft");
}

}
