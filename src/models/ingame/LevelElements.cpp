/*
 * Turns the sections of a level's text into the blocks, cells, positions, bears and generation
 * rules of level_. read() runs its steps in the order in which they depend on one another;
 * readFuses is not among them and needs the board and its blocks to be there. Names become ids
 * through idOf, which takes a built-in model into the bank when it is first used. Faults go to
 * lines_ with the number of their line, and reading mostly goes on, so that one pass can report
 * several.
 */
#include "models/ingame/LevelElements.h"

#include "core/json/FieldJson.h"
#include "core/registry/Subclasses.h"
#include "core/util/StringTools.h"
#include "engine/base/Text.h"
#include "models/elements/BlockKinds.h"
#include "models/elements/InGameModelsCollection.h"
#include "models/ingame/LevelPlaces.h"

namespace game {

namespace {

constexpr int firstId = 1000; // built-in elements have those below

}

// Own elements come first, since later steps look names up among them, and the legend comes before
// the two pictures that use it. The ground is laid on positions that the board makes. joinParts
// needs the finished block stacks, and readBears needs the ground, as it looks for cells with
// lives.
void LevelElements::read() {
    readOwn();
    readLegend();
    readBoard();
    readGround();
    readColours();
    joinParts();
    readSurprise();
    readBears();
}

// Names the block that is called so, "purpleBlock" for "purple", else the shortest name with this word in it, or the one that is
// most like it.
template<class T> void LevelElements::refuse(const std::string& name, int line) {
    std::vector<std::string> names, near;
    std::string part = Text::lower(name);
    for (auto& model : InGameModelsCollection::instance().getTypeModelCollection<T>()) {
        names.push_back(model->view);
        // An empty name is part of any view and would match them all.
        if (!name.empty() && Text::lower(model->view).find(part) != std::string::npos)
            near.push_back(model->view);
    }
    // Rank 0 beats any length, so for "purple" purpleBlock wins even over a shorter view with that
    // word.
    auto rank = [&](auto& one) { return Text::lower(one) == part + "block" ? 0 : one.size(); };
    // With no view that holds the word this is the end of near, and the message falls back on
    // likeness to all the names.
    auto meant = std::ranges::min_element(near, {}, rank);
    lines_.error(line, "there is no element " + name +
                           (meant == near.end() ? StringTools::didYouMean(name, names)
                                                : ", did you mean " + *meant + "?"));
}

// Looks among the level's own elements, then in the bank, then among the built-in ones, whose
// model joins the bank. Later uses find it there, so a view is not added again for each place on
// the board. An unknown name is reported and gives 0, which readColours checks for.
template<class T>
int LevelElements::idOf(const std::string& view, std::vector<std::shared_ptr<T>>& bank, int line) {
    // The cast keeps the name of an own cell from giving its id to a block, and the other way
    // round.
    if (auto own = own_.find(view); own != own_.end() && std::dynamic_pointer_cast<T>(own->second))
        return own->second->id;
    // An own element can have the view of a built-in one. If jelly3 is such a jellyBlockView with
    // three lives, the plain name jellyBlockView must not find it in the bank.
    auto isOwn = [&](auto& model) {
        return std::ranges::any_of(own_, [&](auto& one) { return one.second == model; });
    };
    for (auto& model : bank)
        if (model->view == view && !isOwn(model)) return model->id;
    auto model = std::dynamic_pointer_cast<T>(InGameModelsCollection::instance().getModel(view));
    if (!model) {
        refuse<T>(view, line);
        return 0;
    }
    // The id follows from the size of the bank: the third model gets 1002. This stays unique only
    // while nothing leaves the bank and each id is taken right before its model is added.
    model->id = firstId + int(bank.size());
    bank.push_back(model);
    return model->id;
}

int LevelElements::blockId(const std::string& view, int line) { return idOf(view, level_.blockBank, line); }
int LevelElements::cellId(const std::string& view, int line) { return idOf(view, level_.cellBank, line); }

// Adds the cell without looking for an equal one. Cells and blocks are numbered apart, so one of
// each may have the id 1000.
int LevelElements::addCell(const std::shared_ptr<CellModel>& cell) {
    cell->id = firstId + int(level_.cellBank.size());
    level_.cellBank.push_back(cell);
    return cell->id;
}

// "jelly3 = jellyBlockView, lifeCount=3": a built-in element or, by its type, one that isn't, with fields of its own.
void LevelElements::readOwn() {
    for (auto* line : lines_.all("element")) {
        auto entries = LevelLines::pieces(line->value, ",");
        auto sides = LevelLines::pieces(entries.empty() ? "" : entries[0], "=");
        if (sides.size() != 2) {
            lines_.error(line->number, "wanted \"jelly3 = jellyBlockView, lifeCount=3\"");
            continue;
        }
        auto model = make(sides[1]);
        if (!model) {
            refuse<GridObjectModel>(sides[1], line->number);
            continue;
        }
        // The fields are set before the id is given, because a field that names blocks may add
        // them to the bank. An id taken earlier from the bank's size would then be given twice.
        // The element is not in own_ yet either, so fields can name only own elements from lines
        // above.
        for (size_t i = 1; i < entries.size(); ++i) setField(*model, entries[i], line->number);
        if (auto cell = std::dynamic_pointer_cast<CellModel>(model)) {
            addCell(cell);
        } else if (auto block = std::dynamic_pointer_cast<BlockModel>(model)) {
            block->id = firstId + int(level_.blockBank.size());
            level_.blockBank.push_back(block);
        }
        // emplace keeps the first of two elements with the same name.
        if (!own_.emplace(sides[0], model).second)
            lines_.error(line->number, "element " + sides[0] + " stands here twice");
    }
}

// Tries the name as a built-in element, then as an element type, of which it creates a new model.
// Null means that neither fits, and readOwn reports it.
std::shared_ptr<GridObjectModel> LevelElements::make(const std::string& name) {
    auto model = InGameModelsCollection::instance().getModel(name);
    static const auto kinds = Subclasses<GridObjectModel>::by(elementType);
    if (auto kind = kinds.find(name); !model && kind != kinds.end()) {
        model = std::dynamic_pointer_cast<GridObjectModel>(kind->second->create<BaseModel>());
        model->type = name;
    }
    return model;
}

// "lifeCount=3", "availableBlocks=redBlock|blueBlock": a field as level files call it. Blocks stand for their ids.
void LevelElements::setField(GridObjectModel& model, const std::string& text, int line) {
    auto sides = LevelLines::pieces(text, "=");
    auto& fields = Type::of(model).fields();
    // Fields are found by their key in level files, not by their member's name. A text without two
    // sides matches none and ends in the same error as an unknown key.
    auto field = std::ranges::find_if(
        fields, [&](auto* one) { return sides.size() == 2 && one->tag(modelField) == sides[0]; });
    if (field == fields.end()) return lines_.error(line, "an element has no " + text);
    auto& type = (*field)->type();
    // Numbers, true, false and the values of text fields are taken as written; anything else must
    // be the name of a block and becomes its id.
    auto read = [&](const std::string& value) {
        bool isNumber = Text::parse<double>(value) || value == "true" || value == "false";
        bool isText = type.kind == FieldKind::Text;
        return isNumber || isText ? JSONNode(value) : JSONNode(blockId(value, line));
    };
    // Read whole, "redBlock|blueBlock" would be refused as the name of one block, so a value with
    // bars is left to the loop below.
    JSONNode json = read(sides[1].find('|') == sides[1].npos ? sides[1] : "0");
    // A list may have a single value, without a bar. A block named so is read twice, but idOf
    // finds it in the bank the second time and adds no other.
    if (type.kind == FieldKind::List) {
        JSONArray list;
        for (const std::string& one : LevelLines::pieces(sides[1], "|")) list.add(read(one));
        json = list;
    }
    // A value that doesn't fit the field is reported at its line, and the other entries are still
    // read.
    try {
        FieldJson::read(type, (*field)->place(static_cast<Described*>(&model)), json);
    } catch (const Error& error) {
        lines_.error(line, error.what());
    }
}

// Looks for the row in the ground's picture if asked to, then in the board's. 0 means that neither
// has a line for it.
int LevelElements::lineOf(IntVector2 place, bool isGround) const {
    for (auto* lines : {isGround ? &groundLines_ : &boardLines_, &boardLines_})
        if (auto line = lines->find(place.y); line != lines->end()) return line->second;
    return 0;
}

// Signs are single characters. One that is named again takes the later stack.
void LevelElements::readLegend() {
    for (auto* line : lines_.all("legend"))
        for (const std::string& entry : LevelLines::pieces(line->value, ",")) {
            auto sides = LevelLines::pieces(entry, "=");
            if (sides.size() != 2 || sides[0].size() != 1)
                lines_.error(line->number, "wanted \"s = view + view\"");
            else
                legend_[sides[0][0]] = LevelLines::pieces(sides[1], "+");
        }
}

// The level's legend goes before the built-in signs, so a level can give a known sign another
// meaning.
const LevelElements::Stack* LevelElements::find(char sign, const std::map<char, Stack>& signs, int line) {
    if (auto own = legend_.find(sign); own != legend_.end()) return &own->second;
    if (auto known = signs.find(sign); known != signs.end()) return &known->second;
    lines_.error(line, std::string("nothing is drawn as ") + sign);
    return nullptr;
}

void LevelElements::readBoard() {
    auto* board = lines_.one("board");
    if (!board || board->picture.empty()) return lines_.error(0, "a level has a board");
    level_.gridHeight = int(board->picture.size());
    // The picture is written from the top and rows grow upwards: three lines become rows 2, 1 and
    // 0.
    int row = level_.gridHeight;
    for (auto& [number, text] : board->picture) {
        --row;
        boardLines_[row] = number;
        auto signs = LevelLines::pieces(text, " ");
        // The longest line sets the width; where a shorter one ends, the grid has no positions.
        level_.gridWidth = std::max(level_.gridWidth, int(signs.size()));
        for (int column = 0; column < int(signs.size()); ++column) {
            // A hole gets no position at all, so later lookups by its coordinates find none.
            if (signs[column] == "-") continue;
            auto position = std::make_shared<CellPositionModel>();
            position->id = int(level_.cellPositionModels.size());
            position->column = column;
            position->row = row;
            position->sectorIDs = {1};
            position->cellStack = {cellId("simple cell", number)};
            // The legend names the top view first, while the back of a block stack is its top,
            // hence the reverse order: "a + b" is stored as b, a. A sign that nobody knows is
            // reported, but its position stays, without blocks.
            if (auto* stack = find(signs[column][0], LevelSigns::board, number))
                for (auto view = stack->rbegin(); view != stack->rend(); ++view) // the last one lies on top
                    position->blockStack.push_back(blockId(*view, number));
            level_.cellPositionModels.push_back(position);
        }
    }
}

void LevelElements::readGround() {
    auto* ground = lines_.one("ground");
    if (!ground) return;
    // Counts down from the height of the board, so the first line of the ground belongs to the
    // board's top row, even if the ground has fewer lines.
    int row = level_.gridHeight;
    for (auto& [number, text] : ground->picture) {
        --row;
        groundLines_[row] = number;
        auto signs = LevelLines::pieces(text, " ");
        for (int column = 0; column < int(signs.size()); ++column) {
            if (signs[column] == "-") continue;
            auto* stack = find(signs[column][0], LevelSigns::ground, number);
            // Signs with an empty stack may stand over a hole or beside the board; only those that
            // would lay something there are faults.
            auto position = level_.getCellPositionByCoordinates(column, row);
            if (stack && !stack->empty() && !position)
                lines_.error(number, "the ground lies outside of the board");
            if (!stack || !position) continue;
            // In a cell stack the front is the top, unlike in a block stack. Each view goes in
            // front of the last, so "a + b" gives a, b, simple cell.
            for (auto view = stack->rbegin(); view != stack->rend(); ++view)
                position->cellStack.insert(position->cellStack.begin(), cellId(*view, number));
        }
    }
}

// Large blocks stand in the upper left of four positions; their parts lie on top there and in the other three.
void LevelElements::joinParts() {
    for (auto& position : level_.cellPositionModels)
        for (int& id : position->blockStack) {
            auto model =
                std::dynamic_pointer_cast<CompositionBlockModel>(InGameModel::byId(level_.blockBank, id));
            if (!model) continue;
            // The first such block uses the model in the bank. The next one finds places already
            // filled in and gets a clone with a new id, which also replaces the id in its stack;
            // otherwise it would overwrite the places of the first.
            if (!model->triggerBlocksColumns.empty()) { // each has its own places
                model = std::static_pointer_cast<CompositionBlockModel>(model->clone());
                model->triggerBlocks.clear();
                id = model->id = firstId + int(level_.blockBank.size());
                level_.blockBank.push_back(model);
            }
            // The order is upper left, upper right, lower left, lower right. From column 2, row 5
            // the columns are 2, 3, 2, 3 and the rows 5, 5, 4, 4.
            int left = position->column, top = position->row;
            model->triggerBlocksColumns = {left, left + 1, left, left + 1};
            model->triggerBlocksRows = {top, top, top - 1, top - 1};
            for (size_t i = 0; i < 4; ++i) {
                auto part = level_.getCellPositionByCoordinates(model->triggerBlocksColumns[i],
                                                                model->triggerBlocksRows[i]);
                // A place that is missing or has no blocks adds no part, so triggerBlocks can be
                // shorter than the lists of places.
                if (part && !part->blockStack.empty())
                    model->triggerBlocks.push_back(part->blockStack.back());
            }
        }
}

// "1-3 fireworkBlockView multicolorBlock": how many come out, each one of these.
void LevelElements::readSurprise() {
    auto* line = lines_.one("surprise");
    if (!line) return;
    auto words = LevelLines::pieces(line->value, " ");
    // A single number has no dash, so front and back are the same piece: "3" means from 3 to 3.
    auto ends = Text::split(words.empty() ? "" : words[0], "-");
    auto from = Text::parse<int>(ends.front()), to = Text::parse<int>(ends.back());
    // The upper end also sets the length of countProbabilities below, so it must have a bound.
    int most = int(level_.cellPositionModels.size()); // there is no room for more
    if (!from || !to || *from < 1 || *to < *from || *to > most || words.size() < 2)
        return lines_.error(line->number, "wanted \"1-3 view view\"");
    blockId("surpriseBlockView", line->number); // or one that comes later would be empty
    std::vector<int> inside;
    for (size_t i = 1; i < words.size(); ++i) inside.push_back(blockId(words[i], line->number));
    for (auto& model : level_.blockBank) {
        auto surprise = std::dynamic_pointer_cast<SurpriseBlockModel>(model);
        if (!surprise) continue;
        // The entry at index i is the chance that i + 1 blocks come out: "2-3" gives 0, 0.5, 0.5.
        surprise->countProbabilities.assign(size_t(*to), 0);
        for (int count = *from; count <= *to; ++count)
            surprise->countProbabilities[size_t(count - 1)] = 1.f / float(*to - *from + 1);
        surprise->spawningBlocks = inside;
        // The check above wants at least one view, so this doesn't divide by zero.
        surprise->spawnProbabilities.assign(inside.size(), 1.f / float(inside.size()));
    }
}

// "3 1x2, 1 2x4": so many of that size, anywhere below layers that can be hit.
void LevelElements::readBears() {
    auto* line = lines_.one("bears");
    for (const std::string& entry : LevelLines::pieces(line ? line->value : "", ",")) {
        // "3 1x2" becomes the words 3, 1 and 2. A number that is missing or can't be read stays 0
        // and finds no bear or fails the check of the count.
        auto words = LevelLines::pieces(Text::replace(entry, "x", " "), " ");
        std::array<int, 3> numbers{}; // how many, width, height
        for (size_t i = 0; i < std::min(words.size(), numbers.size()); ++i)
            numbers[i] = Text::parse<int>(words[i]).value_or(0);
        std::shared_ptr<BearCellModel> bear;
        for (auto& model : InGameModelsCollection::instance().getModelsByView("bear_cell"))
            if (auto one = std::dynamic_pointer_cast<BearCellModel>(model);
                one->width == numbers[1] && one->height == numbers[2])
                bear = one;
        if (!bear || numbers[0] < 1) {
            lines_.error(line->number, "wanted \"3 1x2\"");
            continue;
        }
        BearCellAreaModel area;
        area.bearWidth = bear->width, area.bearHeight = bear->height;
        // Collects the positions with a cell that has lives. Bears of earlier entries don't add to
        // them, as they were put only into such positions.
        for (auto& position : level_.cellPositionModels)
            if (std::ranges::any_of(position->cellStack, [&](int id) {
                    auto cell = InGameModel::byId(level_.cellBank, id);
                    return cell && cell->lifeCount > 0;
                }))
                area.allowedCols.push_back(position->column), area.allowedRows.push_back(position->row);
        // The bears of one entry share this cell model.
        int id = addCell(bear);
        for (int i = 0; i < numbers[0]; ++i) {
            // The number of bears so far, those of earlier entries included, picks the next
            // allowed position. With "3 1x2, 1 2x4" the first three take positions 0 to 2 and the
            // last takes 3.
            size_t place = level_.bearAreas.size(); // each has one of its own in the level
            if (place >= area.allowedCols.size())
                return lines_.error(line->number, "there is no room for the bears");
            area.bearCol = area.allowedCols[place], area.bearRow = area.allowedRows[place];
            // The position exists, since the allowed places were taken from the positions. The
            // back of a cell stack is its bottom, so the bear lies under the layers.
            level_.getCellPositionByCoordinates(area.bearCol, area.bearRow)->cellStack.push_back(id);
            level_.bearAreas.push_back(area);
        }
    }
}

// "12" for all kegs, "12, 3,4 8, 6-7,4 10" with others in those places.
void LevelElements::readFuses() {
    auto* line = lines_.one("tnt");
    if (!line) return;
    // Only a comma with a space parts entries; the one in "3,4" belongs to a place. The longer
    // example above becomes 12 | 3,4 | 8 | 6-7,4 | 10.
    auto words = LevelLines::pieces(Text::replace(line->value, ", ", " "), " ");
    auto movesOf = [&](size_t word) {
        int moves = Text::parse<int>(words[word]).value_or(0);
        if (moves < 1) lines_.error(line->number, "a fuse burns for some moves");
        return moves;
    };
    // Places and fuses come in pairs, so an odd number of words means that the first is the fuse
    // for all kegs. Five words give 1, and the pairs start there.
    size_t first = words.size() % 2;
    // This has to come before the single places: setFuse adds kegs to the same bank, and their
    // fuses would be overwritten here.
    for (auto& model : level_.blockBank)
        if (auto keg = std::dynamic_pointer_cast<TntBlockModel>(model); keg && first)
            keg->stepCount = movesOf(0);
    LevelPlaces places(lines_, level_);
    for (size_t i = first; i < words.size(); i += 2)
        for (IntVector2 place : places.read(words[i], line->number))
            setFuse(level_.getCellPositionByCoordinates(place.x, place.y)->blockStack, movesOf(i + 1),
                    line->number);
}

// Kegs with the same fuse share a model.
void LevelElements::setFuse(std::vector<int>& blocks, int moves, int line) {
    // Only the first keg from the bottom of the stack gets the fuse.
    for (int& id : blocks) {
        auto keg = std::dynamic_pointer_cast<TntBlockModel>(InGameModel::byId(level_.blockBank, id));
        if (!keg) continue;
        // Other positions may hold the same id, so the change is made on a clone and their fuse
        // stays as it is.
        keg = std::static_pointer_cast<TntBlockModel>(keg->clone());
        keg->stepCount = moves;
        auto known = std::ranges::find_if(level_.blockBank, [&](auto& other) { return other->isSame(*keg); });
        if (known == level_.blockBank.end()) {
            keg->id = firstId + int(level_.blockBank.size());
            // The insertion may move the bank's storage; known is set anew from its result, since
            // the old iterator would no longer be valid.
            known = level_.blockBank.insert(known, keg);
        }
        id = (*known)->id;
        return;
    }
    lines_.error(line, "there is no keg to give a fuse");
}

// One rule for each colour, which all generators share.
void LevelElements::readColours() {
    auto* line = lines_.needed("colours");
    if (!line) return;
    auto& rules = level_.generationRulesModels;
    for (const std::string& piece : LevelLines::pieces(line->value, " ")) {
        // A number is the weight of the colour before it. With no colour yet, it is taken for a
        // name.
        if (auto weight = Text::parse<float>(piece); weight && !rules.empty()) {
            // Written as a negation, the first test also catches a weight that is not a number. An
            // infinite one would spoil the division by the sum below.
            if (!(*weight > 0) || !std::isfinite(*weight))
                lines_.error(line->number, "a colour's weight is above 0");
            rules.back()->chance = *weight;
            continue;
        }
        auto rule = std::make_shared<GenerationRulesModel>();
        rule->id = firstId + int(rules.size());
        rule->chance = 1;
        rule->stopGenerationCondition = -1;
        std::string view = piece == "orange" ? "cyanBlock" : piece + "Block";
        rule->blocks = {blockId(view, line->number)};
        rules.push_back(rule);
    }
    // Naming one colour several times still makes just one. If the first name was refused its id
    // is 0 and the fault is already reported, so this message is left out.
    auto isFirst = [&](auto& rule) { return rule->blocks == rules[0]->blocks; };
    if (rules[0]->blocks[0] && std::ranges::all_of(rules, isFirst))
        lines_.error(line->number, "a level has several colours");
    // Weights become shares that add up to 1: "red 2 blue green" has the weights 2, 1, 1 and ends
    // with 0.5, 0.25, 0.25.
    float sum = 0;
    for (auto& rule : rules) sum += rule->chance;
    for (auto& rule : rules) rule->chance /= sum;
}

}
