// Boards with everything that a level can have, written as texts and read again. BOARDS=10000 makes more of them.
#include "engine/base/Text.h"
#include "models/elements/BlockKinds.h"
#include "models/elements/InGameModelsCollection.h"
#include "models/ingame/InGameModelJsonStrategy.h"
#include "models/ingame/LevelText.h"

#include <gtest/gtest.h>
#include <random>

namespace game {

namespace {

// Lines of their own put these onto the ground, but for gravity, which is no cell in a text.
bool hasOwnLine(const CellModel& cell) {
    // A failed pointer cast gives null, so this is true as soon as one of the types fits.
    // addPalette uses it to keep such cells out of the random ground, and Meaning uses it to sort
    // them instead of comparing their order. A type missing here would count as ordinary ground in
    // both.
    return dynamic_cast<const TeleportInCellModel*>(&cell) ||
           dynamic_cast<const TeleportOutCellModel*>(&cell) || dynamic_cast<const WallCellModel*>(&cell) ||
           dynamic_cast<const BlockCatchCellModel*>(&cell) ||
           dynamic_cast<const BlockGeneratorCellModel*>(&cell) || dynamic_cast<const BearCellModel*>(&cell) ||
           dynamic_cast<const ArisingBlockGeneratorCellModel*>(&cell) ||
           dynamic_cast<const GravityCellModel*>(&cell) || dynamic_cast<const SimpleCellModel*>(&cell);
}

// Builds one board from a seed. The numbers come from one generator in a fixed order, so a failing
// seed can be run again; one more call of below() anywhere shifts what follows it and gives other
// boards for the same seeds.
class RandomBoard {
public:
    // The order of the calls matters. addPositions draws from the blocks and cells of addPalette,
    // addLines needs the places of addPositions and the rules of addColours, and addGoals needs
    // the palette and the first rule.
    explicit RandomBoard(unsigned seed) : chance_(seed) {
        board_.name = "Board " + std::to_string(seed);
        // Both sides are between 3 and 9, since below(7) gives 0 to 6.
        board_.gridWidth = 3 + below(7), board_.gridHeight = 3 + below(7);
        board_.attempts = 1 + below(9), board_.goldMultiplier = below(4), board_.adaptivityVersion = below(7);
        board_.sectorTransitionThreshold = below(3);
        board_.limitTargetGeneration = below(2), board_.disableFlyThroughHoles = below(2);
        addBudget(), addColours(), addPalette(), addPositions(), addLines(), addGoals();
    }
    InGameModel& board() { return board_; }
    std::set<int> used; // places in the registry

private:
    // Gives 0 to most - 1. It needs a most above zero, because the remainder of a division by zero
    // is undefined.
    int below(int most) { return int(chance_() % unsigned(most)); }
    // The list mustn't be empty, or below() would get a zero. The result refers into the list, so
    // it is good only until the list grows.
    template<class T> const T& one(const std::vector<T>& list) {
        return list[size_t(below(int(list.size())))];
    }
    IntVector2 place() { return one(places_); }

    // The id comes from the size before the model is pushed: 3000, then 3003, then 3006. That
    // keeps ids apart within one bank, while a block and a cell may well have the same number. The
    // id that the model had before is lost.
    template<class T> int add(std::vector<std::shared_ptr<T>>& bank, std::shared_ptr<T> model) {
        model->id = 3000 + int(bank.size()) * 3;
        bank.push_back(model);
        return model->id;
    }
    // Puts a further entry into the bank at each call, even for a view that is there already, so
    // two ids can stand for the same kind of block. This is why Meaning compares what blocks are
    // and not their ids.
    int block(std::string_view view) {
        return add(board_.blockBank,
                   std::static_pointer_cast<BlockModel>(InGameModelsCollection::instance().getModel(view)));
    }

    void addBudget() {
        auto steps = std::make_shared<StepsInGameResourceModel>();
        steps->type = "inGameResourceStepType", steps->stepCount = 1 + below(50);
        board_.gameResourceModels = {steps};
    }
    void addColours() {
        for (const char* colour : {"redBlock", "greenBlock", "blueBlock", "cyanBlock"}) {
            auto rule = std::make_shared<GenerationRulesModel>();
            rule->id = 50 + int(board_.generationRulesModels.size());
            // The chance is 1/8 to 4/8, so four colours add up to anything from 0.5 to 2. They
            // needn't make 1, as Meaning compares only the shares.
            rule->stopGenerationCondition = -1, rule->chance = float(1 + below(4)) / 8;
            rule->blocks = {block(colour)};
            board_.generationRulesModels.push_back(rule);
        }
    }
    // Elements of any kind, some with fields of their own.
    void addPalette() {
        // Collected once and shared by the boards of all seeds. What is drawn from them is cloned
        // before it is changed, so that one board's changes don't get into the next one.
        static const auto blocks = InGameModelsCollection::instance().getTypeModelCollection<BlockModel>();
        static const auto cells = InGameModelsCollection::instance().getTypeModelCollection<CellModel>();
        // Ids of two blocks that are in the bank before the loop, so that surprises and chameleons
        // have something valid to refer to, whatever is drawn.
        std::vector<int> inside{block("redBlock"), block("bigBombBlockView")};
        for (int i = 0; i < 12; ++i) {
            auto model = std::static_pointer_cast<BlockModel>(one(blocks)->clone());
            if (dynamic_cast<const CharacterBlockModel*>(model.get())) continue; // on no level's board
            // Must come before add(), which replaces the registry's id with one of this board.
            used.insert(model->id);
            change(*model);
            if (auto surprise = std::dynamic_pointer_cast<SurpriseBlockModel>(model)) {
                // The spawn probabilities go with the two blocks of inside, one for each.
                surprise->countProbabilities = {0, 0.5f, 0.5f};
                surprise->spawningBlocks = inside, surprise->spawnProbabilities = {0.5f, 0.5f};
            }
            // Set after change(), for kegs whether changed or not: 4 to 6 steps. Meaning tells
            // this number as the fuse, beside the block's other fields.
            if (auto keg = std::dynamic_pointer_cast<TntBlockModel>(model)) keg->stepCount = 4 + below(3);
            if (auto chameleon = std::dynamic_pointer_cast<ColorShuffleBlockModel>(model))
                chameleon->availableBlocks = inside;
            blocks_.push_back(add(board_.blockBank, model));
        }
        for (int i = 0; i < 5; ++i) {
            auto model = std::static_pointer_cast<CellModel>(one(cells)->clone());
            // These come from addLines or, like the simple cell, from addPositions. If all five
            // draws are skipped, cells_ stays empty, which addPositions allows for.
            if (hasOwnLine(*model)) continue;
            used.insert(model->id);
            change(*model);
            cells_.push_back(add(board_.cellBank, model));
        }
    }
    // Leaves two models of three as the registry has them, since below(3) is nonzero for 1 and 2.
    // The others get 1 to 9 lives and, by their type, further fields; a shark's deltaStep becomes
    // 0 to -3.
    void change(GridObjectModel& model) {
        if (below(3)) return;
        model.lifeCount = 1 + below(9);
        if (auto* bucket = dynamic_cast<BucketBlockModel*>(&model)) bucket->period = below(4);
        if (auto* shark = dynamic_cast<SharkBlockModel*>(&model)) shark->deltaStep = -below(4);
        if (auto* block = dynamic_cast<BlockModel*>(&model)) block->dynamic = below(2);
    }

    // An id that isn't in the bank counts as no keg, if the lookup gives null, because casting a
    // null pointer gives null again.
    bool isKeg(int id) const {
        return dynamic_cast<const TntBlockModel*>(board_.getBlockModelByID(id).get());
    }

    void addPositions() {
        auto simple = std::make_shared<SimpleCellModel>();
        simple->type = "simpleCell", simple->view = "simple cell", simple->lifeCount = -1;
        // The type is named because the compiler can't deduce it: the bank holds CellModel
        // pointers, while this is a pointer to SimpleCellModel.
        int plain = add<CellModel>(board_.cellBank, simple);
        // Ten stacks and five grounds are made first and then dealt out, so that many places of a
        // board are alike and others differ.
        std::vector<std::vector<int>> stacks(10), grounds(5);
        for (auto& stack : stacks)
            for (int i = below(4); i > 0; --i) {
                int id = one(blocks_);
                // The draw is dropped and not repeated, so a stack can end up shorter than the
                // number drawn for it.
                if (isKeg(id) && std::ranges::any_of(stack, [&](int other) { return isKeg(other); }))
                    continue; // a place has one fuse
                stack.push_back(id);
            }
        for (auto& ground : grounds) {
            // Nothing is drawn from an empty cells_. The plain cell comes after the up to two
            // others, so each ground has at least that one.
            for (int i = cells_.empty() ? 0 : below(3); i > 0; --i) ground.push_back(one(cells_));
            ground.push_back(plain);
        }
        // Rows from the cut on are sector 1 and those before it sector 2. With a height of 5 and a
        // cut of 2, rows 0 and 1 are sector 2 and rows 2 to 4 sector 1. A cut of 0 leaves a single
        // sector.
        int cut = below(board_.gridHeight); // between two sectors
        for (int x = 0; x < board_.gridWidth; ++x)
            for (int y = 0; y < board_.gridHeight; ++y) {
                // The four corners are never holes. So the places reach to all edges of the grid,
                // places_ is never empty, and sector 1 has at least the two corners of the last
                // row.
                bool isCorner =
                    (x == 0 || x == board_.gridWidth - 1) && (y == 0 || y == board_.gridHeight - 1);
                if (!isCorner && below(6) == 0) continue; // a hole
                auto position = std::make_shared<CellPositionModel>();
                // The id is the number of places before this one, so ids run from 0 without gaps,
                // even across holes.
                position->column = x, position->row = y, position->id = int(places_.size());
                position->sectorIDs = {y >= cut ? 1 : 2};
                // Four times of five the direction is 0; otherwise it is 0 to 3. That makes 0 in
                // 17 of 20 places on average.
                position->gravityDir = GravityDir(below(5) ? 0 : below(4));
                // Each place gets lists of its own, so what put() adds later stays at one place,
                // even where others began with the same ground.
                position->blockStack = one(stacks), position->cellStack = one(grounds);
                board_.cellPositionModels.push_back(position);
                places_.push_back({x, y});
            }
    }

    // Gives null if the registry's model for this view isn't a T, so view and type have to fit
    // where this is called.
    template<class T> std::shared_ptr<T> cell(const char* view) {
        return std::dynamic_pointer_cast<T>(InGameModelsCollection::instance().getModel(view));
    }
    // The place must come from place(), as a hole has no position to add to. The cell lands behind
    // the plain one.
    void put(IntVector2 place, const std::shared_ptr<CellModel>& cell) {
        board_.getCellPositionByCoordinates(place.x, place.y)
            ->cellStack.push_back(add(board_.cellBank, cell));
    }

    void addLines() {
        // One set for each kind of line, so a place gets at most one wall, one net and one
        // generator, but may have all three. Entrances and exits share a set, so no place is an
        // end twice.
        std::set<IntVector2> ends, walls, nets, generators;
        for (int i = below(3); i > 0; --i) {
            IntVector2 from = place(), to = place();
            // If both draws give the same place, the second insert fails and no teleport leads to
            // itself. The first place then stays taken, although nothing was put there.
            if (!ends.insert(from).second || !ends.insert(to).second) continue;
            auto entrance = cell<TeleportInCellModel>("teleport_in");
            entrance->teleportOutColumn = to.x, entrance->teleportOutRow = to.y;
            put(from, entrance);
            put(to, cell<CellModel>("teleport_out"));
        }
        for (int i = below(6); i > 0; --i)
            if (IntVector2 where = place(); walls.insert(where).second) {
                auto wall = cell<WallCellModel>("wall_cell");
                // Sets exactly one bit: 1, 2, 4 or 8.
                wall->shuffleLockBit = 1 << below(4);
                put(where, wall);
            }
        for (int i = below(4); i > 0; --i)
            if (IntVector2 where = place(); nets.insert(where).second) {
                auto net = cell<BlockCatchCellModel>("blockCatchCellView");
                net->targetBlock = block("bv_thing1");
                put(where, net);
            }
        // At least one try, and the first always succeeds because the set is still empty, so each
        // board has a generator.
        for (int i = 1 + below(5); i > 0; --i)
            if (IntVector2 where = place(); generators.insert(where).second) {
                auto generator = cell<BlockGeneratorCellModel>("blockGeneratorCell");
                for (auto& rule : board_.generationRulesModels)
                    generator->generationRules.push_back(rule->id);
                put(where, generator);
            }
        for (int i = below(5); i > 0; --i) {
            IntVector2 where = place();
            board_.queues.setGenerationQueueSettings(
                {{"redBlock", "bv_box1", "redBlock"}, where.x, where.y, below(4) - 1, true});
            board_.spawnCellPositions.push_back({where.x, where.y});
            board_.boostsNoSpawnPositions.push_back(place());
            board_.reshuffleIgnoredPositions.push_back(place());
            InGameHintNewModel hint;
            hint.moves = below(3), hint.message = "key", hint.tag = below(2) ? "ice" : "";
            hint.unlockedCellPos = {place()};
            hint.visibleCellPos = {hint.unlockedCellPos[0]};
            board_.newHints.push_back(hint);
        }
        if (below(2)) { // the upper sector is the first one
            // The smallest sector id on the board, then the lowest column and row within that
            // sector. Events are counted from this corner and not from the grid's: if the sector
            // begins at row 2, an event in row 4 is stored with row 2.
            int first = 1000;
            IntVector2 corner{1000, 1000};
            for (auto& position : board_.cellPositionModels) first = std::min(first, position->sectorIDs[0]);
            for (auto& position : board_.cellPositionModels)
                if (position->sectorIDs[0] == first)
                    corner = {std::min(corner.x, position->column), std::min(corner.y, position->row)};
            for (auto& position : board_.cellPositionModels) {
                // One place of nine in that sector gets an event, so there may be none at all.
                if (position->sectorIDs[0] != first || below(9)) continue;
                InGameEventModel event;
                event.moveNumber = below(3), event.orEarlier = below(2), event.type = "redButterfly";
                event.column = position->column - corner.x, event.row = position->row - corner.y;
                board_.events.push_back(event);
            }
        }
    }

    void addGoals() {
        auto goal = std::make_shared<BlockWinConditionModel>();
        goal->type = "get some block", goal->required = true, goal->targetBlockCount = 1 + below(30);
        goal->targetBlocks = {one(blocks_), board_.generationRulesModels[0]->blocks[0]};
        goal->targetBlock = goal->targetBlocks[0];
        // Values from 0 to 0.49 in hundredths, which the three decimals in Meaning tell apart.
        for (size_t i = 0; i < 20; ++i) goal->minTargetProgress[i] = float(below(50)) / 100;
        board_.winConditionModels = {goal};
    }

    std::mt19937 chance_;
    InGameModel board_;
    std::vector<int> blocks_, cells_;
    std::vector<IntVector2> places_;
};

// What a board is, as a text that this test makes by itself: ids give way to what they stand for. What follows from the rest is
// left out: parts of large blocks, and where the first keg's fuse comes from.
class Meaning {
public:
    // The board is kept by reference and must outlive this object. The JSON is made here, once,
    // for the simple fields that text() looks up by name.
    explicit Meaning(const InGameModel& board)
        : board_(board), json_(InGameModelJsonStrategy::write(board)) {}

    // Two boards count as the same if these texts are equal. Rules, goals, queues and events are
    // told in their order, while the places go through a sorted set.
    std::string text() {
        std::vector<std::string> lines;
        for (const char* name :
             {"name", "gridWidth", "gridHeight", "attempts", "goldMultiplier", "limitTargetGeneration",
              "disableFlyThroughHoles", "sectorTransitionThreshold", "AV", "newHints"})
            lines.push_back(name + (" " + json_[name].toString()));
        for (auto& one : board_.gameResourceModels) lines.push_back(say(*one, {"id"}));
        // Tells each chance as a share of the sum, so boards that differ only by a common factor
        // are equal. Chances of 0.5, 0.5, 0.25 and 0.25 add up to 1.5, and the first is told as
        // 0.333.
        for (auto& rule : board_.generationRulesModels)
            lines.push_back("falls " + block(rule->blocks.at(0)) +
                            Text::toText(rule->chance / sum(), " 0.000"));
        for (auto& goal : board_.winConditionModels) {
            // A cast to a reference throws if it fails, so a goal of another type ends the test
            // with an error and isn't passed over.
            auto& blocks = dynamic_cast<const BlockWinConditionModel&>(*goal);
            lines.push_back("goal " + std::to_string(blocks.targetBlockCount));
            for (int id : blocks.targetBlocks) lines.push_back("goal for " + block(id));
            for (float bound : blocks.minTargetProgress) lines.back() += Text::toText(bound, " 0.000");
        }
        for (auto& queue : board_.queues.elements)
            lines.push_back(Text::format("queue {0} {1} {2} {3} {4}", queue.column, queue.row, queue.repeat,
                                         queue.show, Text::join(queue.views, " ")));
        for (auto& event : board_.events) lines.push_back("event " + event.toJson().toString());
        // The set also drops repeats: a place that addLines drew twice for the same list counts
        // once, on both sides of the comparison.
        std::set<std::string> rest; // where the order doesn't matter
        for (auto& place : board_.spawnCellPositions)
            rest.insert(Text::format("spawn {0} {1}", place.columm, place.row));
        for (IntVector2 place : board_.boostsNoSpawnPositions) rest.insert("no spawn " + place.toString());
        for (IntVector2 place : board_.reshuffleIgnoredPositions)
            rest.insert("no shuffle " + place.toString());
        for (auto& position : board_.cellPositionModels) rest.insert(say(*position));
        lines.insert(lines.end(), rest.begin(), rest.end());
        return Text::join(lines, "\n");
    }

private:
    float sum() const {
        float sum = 0;
        for (auto& rule : board_.generationRulesModels) sum += rule->chance;
        return sum;
    }
    std::string say(const StoredModel& model, const std::set<std::string>& without) const {
        std::string text;
        for (auto& [name, value] : model.toJson().members())
            if (!without.contains(name)) text += " " + name + "=" + value.toString();
        return text;
    }
    // Tells a block by its fields without those that hold ids or follow from others. What it can
    // make is added by view, since those ids may differ after reading. An id that isn't found
    // becomes "none".
    std::string block(int id) const {
        auto model = board_.getBlockModelByID(id);
        if (!model) return "none";
        std::string text = say(*model, {"id", "triggerBlocksCol", "triggerBlocksRow", "triggerBlocks",
                                        "availableBlocks", "crabBlock", "spawningBlocks", "stepCount"});
        for (int made : model->chosenToMake())
            if (auto other = board_.getBlockModelByID(made)) text += " makes " + other->view;
        return text;
    }
    std::string say(const CellPositionModel& position) const {
        std::string text = Text::format("at {0} {1} sector {2} falls {3}", position.column, position.row,
                                        position.sectorIDs.at(0), int(position.gravityDir));
        // The order of the blocks in a stack is part of the meaning. A keg's fuse is told here
        // because block() leaves stepCount out.
        for (int id : position.blockStack) {
            text += "\n  block" + block(id);
            if (auto keg = std::dynamic_pointer_cast<TntBlockModel>(board_.getBlockModelByID(id)))
                text += " fuse " + std::to_string(keg->stepCount);
        }
        // Cells with a line of their own are sorted before they are added, so their order in the
        // stack doesn't count; that of the remaining ground does.
        std::set<std::string> lines;
        for (int id : position.cellStack) {
            auto cell = InGameModel::byId(board_.cellBank, id);
            // The net's target is an id, so it is left out here and told as a block below.
            std::string what = "\n  cell" + say(*cell, {"id", "targetBlock", "blockDescExampleList"});
            if (auto net = std::dynamic_pointer_cast<BlockCatchCellModel>(cell))
                what += block(net->targetBlock);
            if (hasOwnLine(*cell))
                lines.insert(what);
            else
                text += what;
        }
        for (auto& line : lines) text += line;
        return text;
    }

    const InGameModel& board_;
    const JSONClass json_;
};

}

TEST(LevelWriter, writesAnyBoardSoThatItIsTheSame) {
    const char* wanted = std::getenv("BOARDS");
    int count = wanted ? std::stoi(wanted) : 300;
    std::set<int> used;
    std::map<std::string, int> refused;
    for (int seed = 1; seed <= count; ++seed) {
        RandomBoard random{unsigned(seed)};
        // Taken from the board before it is written, and compared with what comes back from the
        // text alone.
        std::string meaning = Meaning(random.board()).text();
        std::vector<LevelText::Problem> errors;
        std::string text = LevelText::write(random.board(), "", errors);
        // An empty text means that the board was refused. There must be a reason, and the first
        // one is counted; the loop goes on to gather the reasons of all seeds before it reports
        // them.
        if (text.empty()) {
            ASSERT_FALSE(errors.empty());
            ++refused[errors[0].text];
            continue;
        }
        auto again = LevelText::read(text, errors);
        ASSERT_TRUE(again) << text;
        ASSERT_EQ(Meaning(*again).text(), meaning) << seed << "\n" << text;
        // Only boards that came back equal count towards the elements tried.
        used.insert(random.used.begin(), random.used.end());
    }
    // One failure for each reason, with its count, so a single refused board is enough to fail the
    // test.
    for (auto& [why, times] : refused) ADD_FAILURE() << times << " times: " << why;
    // Guards against a test that passes because it tried too little. A board adds at most 12
    // blocks and 5 cells, so eleven boards, with 187 at most, can't reach the bound of 200.
    EXPECT_GT(used.size(), count < 1000 ? 200u : 260u) << "of all elements";
}

}
