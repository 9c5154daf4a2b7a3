/*
 * Draws a level's model as a board and turns the pointer into strokes over its places. onFrame
 * follows the place under the pointer, while begin, onMove and end report a stroke to the
 * listeners, one stroke at a time. paint works from back to front: missing places, ground and
 * blocks, marks, numbers, notes, and frames last. Drawing and pointing share cell and corner, so a
 * press meets the place that is seen there. Both read the board unchecked, so their callers must
 * make sure that there is one.
 */
#include "tools/editor/DrawnBoard.h"

#include "engine/assets/Assets.h"
#include "engine/device/Input.h"
#include "engine/draw/Brush.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "models/elements/BlockKinds.h"
#include "presentation/looks/ElementLooks.h"

namespace game {

DESCRIBE(DrawnBoard) {
    d.base<Graphic>().implements<IPointer>();
    d.field("frame", &DrawnBoard::frame);
    d.field("none", &DrawnBoard::none);
    d.field("anyColour", &DrawnBoard::anyColour);
    d.field("falls", &DrawnBoard::falls);
    d.field("spawn", &DrawnBoard::spawn);
    d.field("noSpawn", &DrawnBoard::noSpawn);
    d.field("noMix", &DrawnBoard::noMix);
}

namespace {

constexpr float largest = 62, margin = 30; // of a place; for the numbers
constexpr float inGame = 0.705f;           // a place of the game, in its units

// Each bit of a wall's lock stands for one edge: 1 upper, 2 right, 4 lower, 8 left. Half a place
// of way puts the sprite on the border between two places.
constexpr struct {
    int bit;
    Vec2 way;
    const char* wall;
} sides[] = {{1, {0, 0.5f}, "board/wall_horizontal"},
             {2, {0.5f, 0}, "board/wall_vertical"},
             {4, {0, -0.5f}, "board/wall_horizontal"},
             {8, {-0.5f, 0}, "board/wall_vertical"}};

Vec2 toVec(IntVector2 place) { return {float(place.x), float(place.y)}; }

}

// In a rect of 480 by 600 a board of 9 by 9 gets min(62, 450 / 9, 570 / 9) = 50. The max with 1
// keeps an empty board from dividing by zero.
float DrawnBoard::cell() const {
    Vec2 room = rect().size() - Vec2(margin, margin);
    return std::min({largest, room.x / float(std::max(1, board->gridWidth)),
                     room.y / float(std::max(1, board->gridHeight))});
}

// The margin at the left is for the row numbers, and what remains is shared by both sides. With a
// width of 480 and 5 columns of 62, the board starts at 30 + (450 - 310) / 2 = 100.
Vec2 DrawnBoard::corner() const { // up to the upper edge, in the middle
    Rect area = rect();
    return {area.x + margin + (area.width - margin - cell() * float(board->gridWidth)) / 2,
            area.max().y - cell() * float(board->gridHeight)};
}

Ref<Camera> DrawnBoard::camera() const {
    auto canvas = node()->inParents<Canvas>();
    return canvas ? canvas->shownBy() : nullptr;
}

std::optional<IntVector2> DrawnBoard::placeAt(Vec2 screen) const {
    auto point = board ? Canvas::toLocal(node(), screen) : std::nullopt;
    if (!point) return {};
    Vec2 place = (*point - corner()) / cell();
    // Tested before the cast, which cuts towards zero: -0.3 would otherwise become column 0.
    if (place.x < 0 || place.y < 0 || place.x >= float(board->gridWidth) ||
        place.y >= float(board->gridHeight))
        return {};
    return IntVector2{int(place.x), int(place.y)};
}

// The middle of the place, the way back from placeAt. Without a board or a camera it is the zero
// point.
Vec2 DrawnBoard::pointOf(IntVector2 place) const {
    auto camera = this->camera();
    if (!board || !camera) return {};
    return camera->worldToScreen(node()->toWorld(corner() + (toVec(place) + Vec2(0.5f, 0.5f)) * cell())).xy();
}

void DrawnBoard::onDown(const PointerEvent& event) {
    // Asked anew, as the pointer may have moved since the last frame.
    pointed_ = placeAt(event.position);
    begin(false);
}
void DrawnBoard::onUp(const PointerEvent&) {
    // A stroke of the right button ends in onFrame, so letting go of another button mustn't end
    // it.
    if (!takesOff_) end();
}

void DrawnBoard::begin(bool takesOff) {
    if (!pointed_ || isDrawing_) return;
    isDrawing_ = true;
    takesOff_ = takesOff;
    onBegin.raise(*pointed_, takesOff);
}

void DrawnBoard::end() {
    takesOff_ = false;
    // The exchange lets onEnd be raised once for each stroke, though a release, a frame and
    // onDisable may all call this, even with no stroke running.
    if (std::exchange(isDrawing_, false)) onEnd.raise();
}

void DrawnBoard::onFrame() {
    auto before = std::exchange(pointed_, placeAt(Input::pointer()));
    bool isRight = Input::button(1);
    // Only the frame in which the right button goes down begins a stroke; dragging it in from
    // outside the board doesn't.
    if (isRight && !std::exchange(wasRight_, isRight)) begin(true);
    wasRight_ = isRight;
    if (takesOff_ && !isRight) end();
    if (!isDrawing_ || !pointed_ || pointed_ == before) return;
    // A quick pointer leaves places out.
    Vec2 from = toVec(before.value_or(*pointed_)), way = toVec(*pointed_) - from;
    // One step for each place along the longer direction: from (2, 2) to (5, 3) the three steps
    // report (3, 2), (4, 3) and (5, 3). A pointer that comes back from outside has no place
    // before, so its way is zero and the single step reports where it is.
    int steps = std::max(1, int(std::max(std::abs(way.x), std::abs(way.y))));
    for (int i = 1; i <= steps; ++i) {
        Vec2 place = from + way * (float(i) / float(steps));
        onMove.raise({int(std::round(place.x)), int(std::round(place.y))});
    }
}

// So that three alike never lie side by side, as at the start of a level.
void DrawnBoard::chooseColours() {
    // Chosen once for each board object, so the colours keep still between frames. They must be
    // set by the first paint of a board, as later ones aren't looked at until another board comes.
    if (std::exchange(coloured_, board) == board) return;
    chosen_.clear();
    size_t count = colours.size();
    if (!count) return;
    auto at = [&](int x, int y) {
        auto found = chosen_.find({x, y});
        return found == chosen_.end() ? std::string() : found->second;
    };
    for (int x = 0; x < board->gridWidth; ++x)
        for (int y = 0; y < board->gridHeight; ++y)
            for (size_t i = 0; i < count; ++i) {
                // The place alone decides which colour is tried first: (2, 1) gives 14 + 3 + 10 +
                // 3 = 30, with four colours index 2.
                size_t start = size_t(x * 7 + y * 3 + x * y * 5 + (x ^ y));
                auto& colour = colours[(start + i) % count];
                // Looking left and down is enough, as x and y only rise and the other neighbours
                // have no colour yet.
                bool isThird = (at(x - 1, y) == colour && at(x - 2, y) == colour) ||
                               (at(x, y - 1) == colour && at(x, y - 2) == colour);
                // Stored before the test, so a place has a colour even if all would be a third. At
                // most two can be ruled out, so three different ones always suffice.
                chosen_[{x, y}] = colour;
                if (!isThird) break;
            }
}

// The place counts from the middle of the lower left one.
void DrawnBoard::draw(Brush& brush, const Ref<Sprite>& sprite, Vec2 place, Look look) const {
    if (!sprite) return;
    // Sprites are measured in the game's units: with a cell of 50 the scale is 50 / 0.705, and
    // what is 0.705 wide fills the cell.
    float size = cell() / inGame * look.size;
    Vec2 point = corner() + (place + Vec2(0.5f, 0.5f)) * cell();
    brush.draw(*sprite,
               node()->world() * Affine::make(point, Quat::fromEuler({0, 0, look.angle}), {size, size, 1}),
               look.colour);
}

void DrawnBoard::drawPlace(Brush& brush, const CellPositionModel& position) const {
    auto looks = ElementLooks::instance();
    Vec2 place(float(position.column), float(position.row));
    std::vector<std::pair<const ElementLook*, std::shared_ptr<CellModel>>> ground;
    for (int id : position.cellStack)
        if (auto cell = InGameModel::byId(board->cellBank, id))
            if (auto* look = looks->find(cell->view)) ground.emplace_back(look, cell);
    // Stable, so looks of equal order keep the order of the stack.
    std::ranges::stable_sort(ground, {}, [](auto& one) { return one.first->order; });
    draw(brush, Assets::load<Sprite>((position.column + position.row) % 2 ? "board/cell_b" : "board/cell_a"),
         place, {});
    for (auto& [look, cell] : ground) {
        // The chequered square above stands for such a cell.
        if (std::dynamic_pointer_cast<SimpleCellModel>(cell)) continue;
        bool isGenerator = bool(std::dynamic_pointer_cast<BlockGeneratorCellModel>(cell));
        if (isGenerator && !showsGenerators) continue;
        auto bear = std::dynamic_pointer_cast<BearCellModel>(cell);
        // A bear reaches right and down from its place. At 2 wide and 1 high its middle lies half
        // a place to the right, and the upright sprite is turned by -90 degrees; at 1 by 2 it lies
        // half a place down, unturned.
        float wide = bear ? float(bear->width) : 1, high = bear ? float(bear->height) : 1;
        draw(brush, isGenerator ? Assets::load<Sprite>("board/generator") : look->spriteFor(cell->lifeCount),
             place + Vec2((wide - 1) / 2, (1 - high) / 2),
             {.size = std::min(wide, high), .angle = wide > high ? -90.f : 0.f});
    }
    for (int id : position.blockStack) {
        auto block = board->getBlockModelByID(id);
        if (!block) continue;
        auto colour = chosen_.find({position.column, position.row});
        // A block of random colour borrows the look of the colour chosen for its place. Without
        // chosen colours it is treated like any other block.
        bool isAny = block->view.starts_with("randomBlock") && colour != chosen_.end();
        auto* look = looks->find(isAny ? colour->second : block->view);
        // The first possible block that has a look stands for one that has none itself.
        if (!look && !isAny) // it becomes one of these
            for (const std::string& view : block->getPossibleGeneratedBlocks())
                if (!look) look = looks->find(view);
        if (look)
            draw(brush, look->spriteFor(block->lifeCount), place, {});
        else if (isAny)
            draw(brush, anyColour, place, {.size = 0.7f});
    }
}

void DrawnBoard::drawMarks(Brush& brush) const {
    constexpr float small = 0.4f, inCorner = 0.3f; // so that the blocks are seen
    for (auto& position : board->cellPositionModels) {
        Vec2 place(float(position->column), float(position->row));
        for (int id : position->cellStack) {
            auto wall = std::dynamic_pointer_cast<WallCellModel>(InGameModel::byId(board->cellBank, id));
            for (auto& [bit, way, name] : sides)
                if (wall && ((wall->lockBit | wall->shuffleLockBit) & bit))
                    draw(brush, Assets::load<Sprite>(name), place + way, {});
        }
        // Indexed by the value of GravityDir, so the order must follow that enum. Down is what
        // places have by default and gets no arrow.
        constexpr float angles[]{0, -90, 180, 90}; // down, left, up, right
        if (position->gravityDir != GravityDir::Down)
            draw(brush, falls, place + Vec2(inCorner, -inCorner),
                 {.size = small, .angle = angles[int(position->gravityDir)]});
    }
    // Each mark has its own corner, so one place can show all four: gravity lower right, spawn
    // lower left, noSpawn upper left, noMix upper right.
    for (auto& place : board->spawnCellPositions)
        draw(brush, spawn, Vec2(float(place.columm), float(place.row)) + Vec2(-inCorner, -inCorner),
             {.size = small});
    for (IntVector2 place : board->boostsNoSpawnPositions)
        draw(brush, noSpawn, toVec(place) + Vec2(-inCorner, inCorner), {.size = small});
    for (IntVector2 place : board->reshuffleIgnoredPositions)
        draw(brush, noMix, toVec(place) + Vec2(inCorner, inCorner), {.size = small});
    auto way = Assets::load<Sprite>("board/way");
    auto arrows = [&](const std::vector<IntVector2>& places, bool isClosed) {
        // Four closed places give four arrows, the last back to the first; three open ones give
        // two. Adding 1 to i, and not taking it from the size, keeps an empty list from wrapping
        // round.
        for (size_t i = 0; i + (isClosed ? 0 : 1) < places.size(); ++i) {
            Vec2 from = toVec(places[i]), to = toVec(places[(i + 1) % places.size()]);
            float angle = std::atan2(to.y - from.y, to.x - from.x) * 180 / 3.14159265f;
            draw(brush, way, (from + to) / 2, {.angle = angle});
        }
    };
    for (auto& belt : board->conveyers) {
        std::vector<IntVector2> places;
        for (auto& one : belt->conveyerNodes) places.push_back({one.col, one.row});
        arrows(places, true);
    }
    arrows(board->tunnel.path, false);
}

void DrawnBoard::drawNumbers(Brush& brush) {
    size_t count = size_t(board->gridWidth + board->gridHeight);
    if (numbers_.size() != count) numbers_ = std::vector<DrawnText>(count);
    for (size_t i = 0; i < count; ++i) {
        // Columns come first in numbers_, then rows: with 9 columns, i = 10 is row 1 and reads
        // "2".
        int row = int(i) - board->gridWidth;
        bool isColumn = row < 0;
        Vec2 place = isColumn ? Vec2(float(i), 0) : Vec2(0, float(row));
        Vec2 box(margin, cell());
        if (isColumn) std::swap(box.x, box.y);
        Vec2 start = corner() + place * cell() - (isColumn ? Vec2(0, margin) : Vec2(margin, 0));
        bool isPointed = pointed_ && (isColumn ? pointed_->x == int(i) : pointed_->y == row);
        numbers_[i].set(std::to_string(isColumn ? int(i) + 1 : row + 1), {.font = {}, .size = 16}, box);
        Affine at = node()->world();
        // The start is a point of this node, so it goes through the node's transform; turn and
        // scale stay as they are.
        at.origin = at.point(start);
        numbers_[i].draw(brush, at, {.colour = isPointed ? Colour() : *Colour::parse("#6fb0d8")});
    }
}

void DrawnBoard::drawNotes(Brush& brush) {
    // Only grows, so texts remain for later use when there are fewer notes. next counts just the
    // notes with a word.
    words_.resize(std::max(words_.size(), notes.size()));
    size_t next = 0;
    for (auto& [place, word] : notes) {
        draw(brush, frame, toVec(place), {.size = 0.86f, .colour = *Colour::parse("#ffc22e")});
        if (word.empty()) continue;
        auto& text = words_[next++];
        text.set(word, {.font = {}, .size = 20, .shrink = true}, {cell(), cell()});
        Affine at = node()->world();
        at.origin = at.point(corner() + toVec(place) * cell());
        text.draw(brush, at, {.colour = {}, .rimColour = *Colour::parse("#0b3350"), .rim = 2});
    }
}

void DrawnBoard::paint(Brush& brush, const Colour&) {
    // Must come first, as what follows reads the board.
    if (!board || !board->gridWidth || !board->gridHeight) return;
    chooseColours();
    std::set<IntVector2> there;
    for (auto& position : board->cellPositionModels) there.insert({position->column, position->row});
    for (int x = 0; x < board->gridWidth; ++x)
        for (int y = 0; y < board->gridHeight; ++y)
            if (!there.contains({x, y}))
                draw(brush, none, {float(x), float(y)}, {.size = 0.96f, .colour = {1, 1, 1, 0.35f}});
    // From the top: what is large reaches down and to the right.
    auto positions = board->cellPositionModels;
    // Sorts a copy, so the model keeps its own order. Rows count upwards, hence the minus: the top
    // row comes first, each from left to right.
    std::ranges::stable_sort(positions, [](auto& a, auto& b) {
        return std::pair(-a->row, a->column) < std::pair(-b->row, b->column);
    });
    for (auto& position : positions) drawPlace(brush, *position);
    drawMarks(brush);
    drawNumbers(brush);
    drawNotes(brush);
    for (IntVector2 place : wrong) draw(brush, frame, toVec(place), {.colour = *Colour::parse("#ff5a6c")});
    if (area) {
        for (int x = area->first.x; x <= area->second.x; ++x)
            for (int y = area->first.y; y <= area->second.y; ++y)
                draw(brush, frame, {float(x), float(y)}, {.colour = {1, 1, 1, 0.7f}});
    }
    for (IntVector2 place : mirrors)
        if (place != pointed_) draw(brush, frame, toVec(place), {.colour = {1, 1, 1, 0.5f}});
    if (pointed_) draw(brush, frame, toVec(*pointed_), {});
}

}
