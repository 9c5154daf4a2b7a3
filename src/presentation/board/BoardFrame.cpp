/*
 * Chooses the pieces around and inside a sector by looking at the neighbours of each position that
 * has a cell. build gives the existing cell pictures their ground tile, then sets flowers,
 * borders, walls and corners as sprites below one new node, which the caller can show or hide as a
 * whole. The sorting orders stack them: borders, inner corners, walls, flowers.
 */
#include "presentation/board/BoardFrame.h"

#include "engine/assets/Assets.h"
#include "engine/draw/SpriteRenderer.h"
#include "level/mechanics/WaterViewController.h"
#include "presentation/board/BorderFlowers.h"
#include "presentation/board/CellView.h"

namespace game {

namespace {

// The bit to test in shuffleLockBit, the step to that neighbour with y upwards, and two names: the
// border's gets the pictures folder in front, the wall's is a whole path.
constexpr struct {
    int side;
    IntVector2 step;
    const char *border, *wall;
} sides[] = {{Cell::up, {0, 1}, "border_top", "board/wall_horizontal"},
             {Cell::down, {0, -1}, "border_bottom", "board/wall_horizontal"},
             {Cell::left, {-1, 0}, "border_left", "board/wall_vertical"},
             {Cell::right, {1, 0}, "border_right", "board/wall_vertical"}};

constexpr struct {
    int x, y;
    const char* name;
} corners[] = {{-1, 1, "top_left"}, {1, 1, "top_right"}, {-1, -1, "bottom_left"}, {1, -1, "bottom_right"}};

}

void BoardFrame::layGround(const CellPosition& position) const {
    IntVector2 place = position;
    // A chessboard: (2, 2) gets cell_a, (2, 3) cell_b. A negative odd sum gives -1, which still
    // counts as odd.
    const char* tile = (place.x + place.y) % 2 ? "cell_b" : "cell_a";
    for (auto& cell : position.cells())
        if (auto view = cell->view.as<CellView>();
            view && dynamic_cast<const SimpleCellModel*>(cell->cellModel.get()))
            view->picture()->sprite = Assets::load<Sprite>(pictures + tile);
}

Ref<SceneNode> BoardFrame::build(const InGameGrid& grid, const GridSector& sector,
                                 const Ref<SceneNode>& parent) const {
    auto frame = SceneNode::create("Frame", parent);
    auto water = grid.node()->get<WaterViewController>();
    // Water counts as ground, so cells get no border towards it; being no cell, it draws none
    // itself either.
    auto isGround = [&](IntVector2 place) {
        auto position = sector.getCellPositionForced(sector.toLocal(place));
        return (position && position->hasCell()) || water->isWater(place);
    };
    auto add = [&](const std::string& sprite, Vec3 place, int order) {
        auto piece = SceneNode::create(sprite, frame)->add<SpriteRenderer>();
        piece->sprite = Assets::load<Sprite>(sprite);
        piece->sortingOrder = order;
        piece->node()->setPosition(place);
    };
    auto inCells = [&](IntVector2 way, float count) {
        return Vec3(float(way.x) * grid.cellWidth, float(way.y) * grid.cellHeight) * count;
    };
    Random chance(std::hash<std::string>()(grid.level().name)); // a level looks the same each time
    BorderFlowers growth(isGround, chance);
    for (auto& position : sector.allCellPositionList()) {
        if (!position->hasCell()) continue;
        layGround(*position);
        Vec3 middle = position->node()->position();
        if (auto* flower = growth.tryDrawFlower(*position)) {
            constexpr float frame = 0.69f; // its middle, in cells from that of the slot
            // A flower of length 3 is centred one cell along from this slot, one of length 2 half
            // a cell.
            add(flowers + std::string(flower->sprite),
                middle + inCells(flower->along, float(flower->length - 1) / 2) + inCells(flower->side, frame),
                5);
        }
        for (auto& [side, step, border, wall] : sides) {
            bool isInside = isGround(IntVector2(*position) + step);
            if (!isInside) add(pictures + border, middle, 1);
            // The two beside a wall both know it: one draws it.
            if ((position->shuffleLockBit & side) && (!isInside || side == Cell::up || side == Cell::right))
                add(wall, middle + inCells(step, 0.5f), 4);
        }
        for (auto& [x, y, name] : corners) {
            bool hasColumn = isGround(IntVector2(*position) + IntVector2{0, y});
            bool hasRow = isGround(IntVector2(*position) + IntVector2{x, 0});
            // With neither neighbour the frame turns outwards, with both but no diagonal one
            // inwards; with just one the border runs straight on. A cell all alone gets four
            // borders and four outer corners.
            if (!hasColumn && !hasRow)
                add(pictures + "border_out_" + name, middle, 1);
            else if (hasColumn && hasRow && !isGround(IntVector2(*position) + IntVector2{x, y}))
                add(pictures + "border_in_" + name, middle, 2);
        }
    }
    return frame;
}

}
