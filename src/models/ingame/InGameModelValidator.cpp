/*
 * Looks for what makes a level unplayable or doubtful and collects it as findings instead of
 * stopping at the first one. validateModel tests plain numbers against their limits, then a Check
 * indexes the banks, the positions and the sectors and works out how much of each view the level
 * can supply. The later checks compare stacks, belts, tunnel, events and goals with those tables,
 * so the tables have to be complete before them. Both stages write into one Findings object, where
 * the graver faults clear canBePlayed.
 */
#include "models/ingame/InGameModelValidator.h"

#include "engine/base/Text.h"
#include "models/elements/BlockKinds.h"
#include "models/elements/InGameModelsCollection.h"

namespace game {

namespace {

using Fault = InGameModelValidator::Fault;
using Part = Fault::Part;

bool areNeighbours(IntVector2 a, IntVector2 b) {
    IntVector2 way = a - b;
    return std::abs(way.x) + std::abs(way.y) == 1;
}

// Serves one level, once: the tables start empty and run fills them. It keeps references to the
// level and the findings, so both have to outlive it.
class Check {
public:
    Check(const InGameModel& level, InGameModelValidator::Findings& findings)
        : level_(level), findings_(findings) {}

    // The order matters. Supply looks blocks up in the banks and walks the positions; stacks and
    // goals read the supply; lamps and budgets need the colours that readSupply gathers; and
    // checkGoals relies on hasTunnel_, which checkTunnel sets.
    void run() {
        readBank(level_.blockBank, blocks_);
        readBank(level_.cellBank, cells_);
        readPositions();
        readSupply();
        checkStacks();
        checkLargeBlocks();
        checkSectors();
        checkBelts();
        checkTunnel();
        checkEvents();
        checkGoals();
        checkBudgets();
    }

private:
    static constexpr int endless = std::numeric_limits<int>::max();
    struct Sector {
        std::set<IntVector2> places;
        IntVector2 corner;
    };

    void add(Fault fault) { findings_.errors.push_back(std::move(fault)); }
    void refuse(Part part, const std::string& text) {
        add({part, text});
        findings_.canBePlayed = false;
    }

    // With what only the registry knows.
    template<class T>
    static void readBank(const InGameModel::List<T>& bank, std::map<int, std::shared_ptr<T>>& byId) {
        auto& registry = InGameModelsCollection::instance();
        for (auto& one : bank) {
            // Works on clones, as takeRow changes the element and the level must stay as it was.
            // Of two elements with one id the first is kept, and a view that the registry doesn't
            // know keeps its own data.
            auto [at, isNew] = byId.try_emplace(one->id, std::static_pointer_cast<T>(one->clone()));
            auto builtIn = isNew ? registry.getModel(std::string_view(one->view)) : nullptr;
            if (builtIn) at->second->takeRow(*builtIn);
        }
    }
    template<class T> static std::shared_ptr<T> find(const std::map<int, std::shared_ptr<T>>& bank, int id) {
        auto found = bank.find(id);
        return found == bank.end() ? nullptr : found->second;
    }

    void readPositions() {
        for (auto& position : level_.cellPositionModels) {
            IntVector2 place{position->column, position->row};
            // A position outside of the grid is reported and then left out of the tables, so later
            // checks treat its place as missing. When two positions share a place, the first one
            // counts, with its sectors.
            if (place.x < 0 || place.x >= level_.gridWidth || place.y < 0 || place.y >= level_.gridHeight)
                add({Part::Level,
                     Text::format("position {0}, {1} lies outside of the grid", place.x, place.y)});
            else if (positions_.try_emplace(place, position).second)
                for (int sector : position->sectorIDs) sectors_[sector].places.insert(place);
        }
        if (positions_.empty()) refuse(Part::Level, "the board has no places");
        if (sectors_.empty())
            for (auto& [place, position] : positions_) sectors_[0].places.insert(place);
        for (auto& [number, sector] : sectors_) {
            // The set's first place supplies the column, which needs IntVector2 to sort by x
            // first; the loop then finds the row. Places (3,5) and (4,2) give the corner (3,2),
            // which needn't be a place itself.
            sector.corner = *sector.places.begin();
            for (IntVector2 place : sector.places) sector.corner.y = std::min(sector.corner.y, place.y);
        }
        // A copy, so it has to be taken after the corners are set.
        if (!sectors_.empty()) first_ = sectors_.begin()->second;
    }

    // What there is, and what keeps coming.
    void readSupply() {
        // Elements that merely sit in a bank add nothing: they count once they stand on the board
        // or something brings them in.
        for (auto& [place, position] : positions_) {
            onBoard_.insert(position->blockStack.begin(), position->blockStack.end());
            for (int id : position->blockStack) supply(find(blocks_, id));
            for (int id : position->cellStack) supply(find(cells_, id));
        }
        for (auto& rule : level_.generationRulesModels)
            for (int id : rule->blocks) {
                auto block = find(blocks_, id);
                if (!block && id)
                    add({Part::Level, Text::format("generated block {0} isn't in its bank", id)});
                supplyEndless(block);
            }
        for (auto& [group, ids] : level_.randomBlockSettings)
            for (int id : ids) supplyEndless(find(blocks_, id));
        // A negative repeat means without end. Otherwise each mention of a view adds repeat, so a
        // view listed twice in a queue with repeat 3 adds 6.
        for (auto& queue : level_.queues.elements)
            for (const std::string& view : queue.views)
                queue.repeat < 0 ? supplyEndless(modelOf(view)) : supply(modelOf(view), queue.repeat);
        for (auto& event : level_.events) supplyEndless(modelOf(event.type));
        for (auto& block : level_.blockBank)
            if (level_.arisingModel && dynamic_cast<const ArisingBlockModel*>(block.get()))
                supplyEndless(block);
    }
    void supply(const std::shared_ptr<GridObjectModel>& model, int amount = 1) {
        if (!model || amount == 0) return;
        if (model->spreads) return supplyEndless(model);
        int& count = supply_[model->view];
        // Compares before adding, so the sum can't overflow: 5 and 3 make 8, while a count that is
        // endless already stays endless.
        count = count < endless - amount ? count + amount : endless;
        supplyMade(*model);
    }
    void supplyEndless(const std::shared_ptr<GridObjectModel>& model) {
        // The exchange marks the view before its products are followed, and a view marked earlier
        // ends the walk, so two models that make each other don't recurse forever. Colours are
        // gathered here alone, hence a colour that just lies on the board isn't among them.
        if (!model || std::exchange(supply_[model->view], endless) == endless) return;
        auto* block = dynamic_cast<const BlockModel*>(model.get());
        if (block && block->isBasicColored()) colours_ |= block->linkBit;
        supplyMade(*model);
    }
    void supplyMade(const GridObjectModel& model) {
        for (const std::string& view : model.makes) supplyEndless(modelOf(view));
        for (int id : model.chosenToMake()) supplyEndless(find(blocks_, id));
    }
    std::shared_ptr<GridObjectModel> modelOf(const std::string& view) const {
        if (auto own = level_.getBlockModel(view)) return find(blocks_, own->id);
        return InGameModelsCollection::instance().getModel(std::string_view(view));
    }

    void checkStacks() {
        std::set<int> known; // a cell's fault is told once
        for (auto& [place, position] : positions_) {
            // A stack runs from the innermost block at index 0 to the top one at its end. A
            // block's fault is told at each place, since it may depend on the stack.
            for (int id : position->blockStack)
                tell(Part::Block, whatIsWrongWithBlock(id, id == position->blockStack[0]), place, id);
            for (int id : position->cellStack)
                if (known.insert(id).second) {
                    bool isNet = dynamic_cast<const BlockCatchCellModel*>(find(cells_, id).get());
                    tell(isNet ? Part::Net : Part::Cell, whatIsWrongWithCell(id), place, id);
                }
        }
    }
    void tell(Part part, const std::string& text, IntVector2 place, int id) {
        if (!text.empty()) add({.part = part, .text = text, .place = place, .id = id});
    }
    std::string whatIsWrongWithBlock(int id, bool isInnermost) const {
        auto block = find(blocks_, id);
        if (!block) return Text::format("block {0} isn't in its bank", id);
        auto* tnt = dynamic_cast<const TntBlockModel*>(block.get());
        if (tnt && tnt->stepCount < 1) return block->view + " has no moves until it explodes";
        return block->isCover && isInnermost ? block->view + " only covers other blocks" : "";
    }
    std::string whatIsWrongWithCell(int id) const {
        auto cell = find(cells_, id);
        if (!cell) return Text::format("cell {0} isn't in its bank", id);
        if (auto* net = dynamic_cast<const BlockCatchCellModel*>(cell.get()))
            return hasAny({net->targetBlock}) ? "" : "what a net catches is nowhere";
        if (auto* weaver = dynamic_cast<const PlagueGeneratorCellModel*>(cell.get())) {
            // A source that this weaver weaves itself has to stand on the board already, since its
            // supply may be the weaver's own work. With 5 as the source and 5 in plagueBlockStack,
            // onBoard_ alone decides; with just 6 there, a supply of 5 is enough.
            auto isThere = [&](int source) { // before the first is woven
                return onBoard_.contains(source) ||
                       (hasAny({source}) && !std::ranges::count(weaver->plagueBlockStack, source));
            };
            bool hasSource = std::ranges::any_of(weaver->staticTriggerBlocks, isThere) ||
                             std::ranges::any_of(weaver->dynamicTriggerBlocks, isThere);
            return hasSource && hasAny(weaver->plagueBlockStack)
                       ? ""
                       : "a weaver has no spider, or nothing to weave";
        }
        return "";
    }
    // Goes by view, so another id with the same view will do. An id without a bank entry counts as
    // absent, and an empty list gives false.
    bool hasAny(const std::vector<int>& blocks) const {
        return std::ranges::any_of(blocks, [&](int id) {
            auto block = find(blocks_, id);
            return block && supply_.contains(block->view);
        });
    }

    void checkLargeBlocks() {
        // Two passes, because a part may come earlier in the order of places than the large block
        // it belongs to: the first gathers the places of complete large blocks, the second reports
        // tops that look like parts but stand in none of them.
        std::set<IntVector2> joined;
        for (auto& [place, position] : positions_)
            for (int id : position->blockStack) {
                auto large = std::dynamic_pointer_cast<CompositionBlockModel>(find(blocks_, id));
                if (!large) continue;
                auto parts = partsOf(*large);
                joined.insert(parts.begin(), parts.end());
                auto* firework = dynamic_cast<const BigFireworkBlockModel*>(large.get());
                // Colours are bits: with colours_ at 0b011 a lamp of 0b100 is missing. Its colour
                // has to keep falling, a few blocks on the board won't do.
                auto isMissing = [this](int colour) { return !(colour & colours_); };
                if (parts.empty())
                    tell(Part::Block, "a part of " + large->view + " is missing", place, id);
                else if (firework && std::ranges::any_of(firework->peaceCollors, isMissing))
                    tell(Part::Block, "the level lacks the colour of a lamp of " + large->view, place, id);
            }
        static const auto kinds =
            InGameModelsCollection::instance().getTypeModelCollection<CompositionBlockModel>();
        for (auto& [place, position] : positions_) {
            auto top = position->blockStack.empty() ? nullptr : find(blocks_, position->blockStack.back());
            if (top && !joined.contains(place) &&
                std::ranges::any_of(kinds, [&](auto& kind) { return isPart(*kind, *top); }))
                tell(Part::Block, top->view + " is a part of nothing", place, top->id);
        }
    }
    static bool isPart(const CompositionBlockModel& large, const BlockModel& block) {
        // An empty prefix would fit any view, so it is ruled out first. Large blocks are left out
        // by class, as their own view may begin with the same prefix.
        return !large.parts.empty() && block.view.starts_with(large.parts) &&
               !dynamic_cast<const CompositionBlockModel*>(&block);
    }
    // Where they are; nowhere when one is missing.
    std::vector<IntVector2> partsOf(const CompositionBlockModel& large) const {
        std::vector<IntVector2> places;
        // Row i and column i describe part i in grid coordinates: rows {2,2} with columns {3,4}
        // mean (3,2) and (4,2). Lists of unequal length give no parts, and neither does a damage
        // list that is too short for them.
        size_t count = large.triggerBlocksRows.size();
        if (large.triggerBlocksColumns.size() != count || large.maxDamagePerBlock.size() < count) return {};
        for (size_t i = 0; i < count; ++i) {
            IntVector2 place{large.triggerBlocksColumns[i], large.triggerBlocksRows[i]};
            auto position = positions_.find(place);
            if (position == positions_.end() || position->second->blockStack.empty()) return {};
            int id = position->second->blockStack.back();
            auto part = find(blocks_, id);
            if (!part || !std::ranges::count(large.triggerBlocks, id) ||
                (!large.parts.empty() && !isPart(large, *part)))
                return {};
            places.push_back(place);
        }
        return places;
    }

    // Blocks fall within a sector only, and what has to be carried on holds it until it is near the next one.
    void checkSectors() {
        for (auto& [number, sector] : sectors_) {
            if (sectors_.size() < 2) return;
            if (!hasCell<BlockGeneratorCellModel>(sector))
                refuse(Part::Sectors, Text::format("nothing falls into sector {0}", number));
            // The sector with the highest number is exempt, as there is no next one to carry
            // anything to. The others need a threshold of at least 1 or a net, but just when a
            // block on their places is the target of a goal.
            bool isLast = number == sectors_.rbegin()->first;
            if (!isLast && level_.sectorTransitionThreshold < 1 && !hasCell<BlockCatchCellModel>(sector) &&
                std::ranges::any_of(sector.places, [&](IntVector2 place) { return hasLoad(place); }))
                refuse(Part::Sectors,
                       Text::format("without a threshold nothing is carried out of sector {0}", number));
        }
    }
    template<class T> bool hasCell(const Sector& sector) const {
        return std::ranges::any_of(sector.places, [&](IntVector2 place) {
            return std::ranges::any_of(positions_.at(place)->cellStack, [&](int id) {
                return dynamic_cast<const T*>(find(cells_, id).get()) != nullptr;
            });
        });
    }
    bool hasLoad(IntVector2 place) const {
        return std::ranges::any_of(positions_.at(place)->blockStack, [&](int id) {
            auto block = find(blocks_, id);
            return block && block->isCatchTargetBlockModel() &&
                   std::ranges::any_of(level_.winConditionModels, [&](auto& goal) {
                       auto* blocks = dynamic_cast<const BlockWinConditionModel*>(goal.get());
                       return blocks && std::ranges::count(blocks->targetBlocks, id);
                   });
        });
    }

    // Empty where no grid reaches: a damaged level may have any numbers.
    static IntVector2 toGrid(const Sector& sector, IntVector2 local) {
        // Local numbers are bounded before the corner is added, which also rules out overflow.
        // With the corner (3,2), (1,0) becomes (4,2) and (-1,0) becomes empty. The sum may still
        // lie beyond the sector, so hasGround asks its places.
        bool isIn = local.x >= 0 && local.x < InGameModel::gridWidthMax && local.y >= 0 &&
                    local.y < InGameModel::gridHeightMax;
        return isIn ? local + sector.corner : IntVector2::empty;
    }
    bool hasGround(const Sector& sector, IntVector2 local) const {
        IntVector2 place = toGrid(sector, local);
        return sector.places.contains(place) && !positions_.at(place)->cellStack.empty();
    }

    void checkBelts() {
        for (int i = 0; i < int(level_.conveyers.size()); ++i) {
            std::vector<IntVector2> way;
            for (auto& node : level_.conveyers[size_t(i)]->conveyerNodes) way.push_back({node.col, node.row});
            if (way.size() < 2) continue; // it's none
            bool isWhole =
                std::ranges::all_of(way, [&](IntVector2 place) { return hasGround(first_, place); });
            // A belt is a closed loop: the modulo joins the last node to the first, so of 4 nodes
            // number 3 is compared with number 0.
            for (size_t j = 0; j < way.size() && isWhole; ++j)
                isWhole = areNeighbours(way[j], way[(j + 1) % way.size()]);
            std::string wrong = isWhole ? "" : "a belt has a gap";
            if (std::set(way.begin(), way.end()).size() < way.size()) wrong = "a belt crosses itself";
            if (!wrong.empty())
                add({.part = Part::Belt, .text = wrong, .index = i, .place = toGrid(first_, way[0])});
        }
    }

    void checkTunnel() {
        auto& tunnel = level_.tunnel;
        // A level without a tunnel has no fault here and leaves hasTunnel_ false; checkGoals
        // complains if a goal needs one.
        if (!tunnel.isInited()) return;
        std::vector<IntVector2> way = tunnel.path;
        // Start and finish go in front, so way[0] is the start, the place that a fault names. The
        // list isn't in walking order then, which does no harm as hasGround tests each place by
        // itself.
        way.insert(way.begin(), {{tunnel.startCol, tunnel.startRow}, {tunnel.finishCol, tunnel.finishRow}});
        hasTunnel_ = tunnel.isValid() &&
                     std::ranges::all_of(way, [&](IntVector2 place) { return hasGround(first_, place); });
        if (!hasTunnel_)
            add({.part = Part::Tunnel, .text = "the way home has a gap", .place = toGrid(first_, way[0])});
    }

    void checkEvents() {
        for (int i = 0; i < int(level_.events.size()); ++i) {
            auto& event = level_.events[size_t(i)];
            IntVector2 place{event.column, event.row};
            // An event's place counts from the corner of a sector, and ground in one of them will
            // do. The fault names it as seen from the first sector.
            bool hasPlace =
                std::ranges::any_of(sectors_, [&](auto& sector) { return hasGround(sector.second, place); });
            if (!hasPlace || !modelOf(event.type))
                add({.part = Part::Event,
                     .text = event.type + " is unknown, or has no place to appear",
                     .index = i,
                     .place = toGrid(first_, place)});
        }
    }

    void checkGoals() {
        for (int i = 0; i < int(level_.winConditionModels.size()); ++i) {
            auto& goal = *level_.winConditionModels[size_t(i)];
            auto tell = [&](const std::string& text, int left) {
                add({.part = Part::Goal, .text = text, .index = i, .left = left});
            };
            // MakeCellWinConditionModel is a kind of CellWinConditionModel, so it has to be asked
            // for before the general one. For it a supply of one cell is enough, whatever its own
            // count says.
            if (auto* blocks = dynamic_cast<const BlockWinConditionModel*>(&goal))
                checkAmount(viewsOf(blocks->targetBlocks, blocks_), blocks->targetBlockCount, tell);
            else if (dynamic_cast<const MakeCellWinConditionModel*>(&goal))
                checkAmount(viewsOf(static_cast<const CellWinConditionModel&>(goal).targetCells, cells_), 1,
                            tell);
            else if (auto* cells = dynamic_cast<const CellWinConditionModel*>(&goal))
                checkAmount(viewsOf(cells->targetCells, cells_), cells->targetCellCount, tell);
            else if (dynamic_cast<const TunnelWinConditionModel*>(&goal) && !hasTunnel_)
                tell("nobody can walk home without a tunnel", 0);
        }
        if (std::ranges::none_of(level_.winConditionModels, [](auto& goal) { return goal->required; }))
            refuse(Part::Level, "the level has no goal");
    }
    template<class T> static std::vector<std::string> viewsOf(const std::vector<int>& ids,
                                                              const std::map<int, std::shared_ptr<T>>& bank) {
        std::vector<std::string> views;
        for (int id : ids)
            if (auto model = find(bank, id)) views.push_back(model->view);
        return views;
    }
    template<class Tell>
    void checkAmount(const std::vector<std::string>& views, int wanted, const Tell& tell) const {
        // Wider than int, as two endless supplies add up beyond it. A view counts when the goal
        // names it or when the registry lets it count as one that is named.
        int64_t there = 0;
        for (auto& [view, count] : supply_)
            if (std::ranges::count(views, view) ||
                std::ranges::count(views, InGameModelsCollection::instance().countsAs(view)))
                there += count;
        for (const std::string& view : views)
            if (auto* bonus = dynamic_cast<const BlockModel*>(modelOf(view).get()); bonus && bonus->rank > 0)
                there = endless; // matches make it
        std::string name = views.empty() ? "unknown things" : Text::join(views, "|");
        if (wanted < 1)
            tell(Text::format("a goal wants {0} of {1}", wanted, name), 0);
        else if (there < wanted)
            tell(Text::format("a goal wants {0} of {1}, there are {2}", wanted, name, int(there)),
                 int(there));
    }

    void checkBudgets() {
        if (std::ranges::none_of(level_.gameResourceModels, [](auto& one) { return one->startAmount() > 0; }))
            refuse(Part::Level, "a level has moves or seconds");
        // Counts the colours that are endless: 0b101 passes with two, 0b100 is refused. Blocks
        // that just lie on the board don't help.
        if (std::popcount(unsigned(colours_)) < 2) refuse(Part::Level, "a level has several colours");
    }

    const InGameModel& level_;
    InGameModelValidator::Findings& findings_;
    std::map<int, std::shared_ptr<BlockModel>> blocks_; // by id
    std::map<int, std::shared_ptr<CellModel>> cells_;
    std::map<IntVector2, std::shared_ptr<CellPositionModel>> positions_;
    std::map<int, Sector> sectors_;
    Sector first_;                      // belts and the tunnel lie there, and count from its corner
    std::set<int> onBoard_;             // ids of blocks
    std::map<std::string, int> supply_; // by view
    int colours_ = 0;                   // that keep falling
    bool hasTunnel_ = false;
};

}

std::string InGameModelValidator::Fault::toString() const {
    // Places count from 0 and are shown from 1: (0,4) reads as column 1, row 5.
    return place == IntVector2::empty
               ? text
               : Text::format("{0} (column {1}, row {2})", text, place.x + 1, place.y + 1);
}

InGameModelValidator::Findings InGameModelValidator::validateModel(const InGameModel& model,
                                                                   bool isMainSeason) {
    using M = InGameModel;
    constexpr int leastSpawnCells = 4, mostSpawnCells = 8;
    Findings findings;
    auto error = [&](const std::string& text) { findings.errors.push_back({Part::Level, text}); };
    // Both limits are allowed values. The caller picks how grave a miss is: the grid's size
    // refuses the level, attempts give a warning, gold an error under its own part.
    auto checkRange = [](const char* what, int value, int min, int max, const auto& tell) {
        if (value < min || value > max)
            tell(Text::format("{0}: {1}, min: {2} max: {3}", what, value, min, max));
    };
    auto refuse = [&](const std::string& text) { error(text), findings.canBePlayed = false; };
    if (model.name.empty()) error("Level name is null or empty: " + model.name);
    checkRange("Bad grid width", model.gridWidth, M::gridWidthMin, M::gridWidthMax, refuse);
    checkRange("Bad grid height", model.gridHeight, M::gridHeightMin, M::gridHeightMax, refuse);
    checkRange("Difficult level is out of range", model.attempts, M::attemptsMin, M::attemptsMax,
               [&](const std::string& text) { findings.warnings.push_back(text); });
    checkRange("Bad gold", model.goldMultiplier, M::goldMultiplierMin, M::goldMultiplierMax,
               [&](const std::string& text) {
                   findings.errors.push_back({Part::Gold, text});
               });
    int spawnCells = int(model.spawnCellPositions.size());
    // Spawn cells are a matter of the main season. There a level without hints may have none, one
    // with hints may not, and any other number has to be from 4 to 8: 3 and 9 are errors.
    bool isTutorial = !model.hints.empty() || !model.newHints.empty();
    if (isMainSeason && isTutorial && spawnCells == 0)
        error("На туторных уровнях нужно проставить клетки Boost Spawn Cells.");
    if (isMainSeason && spawnCells > 0 && (spawnCells < leastSpawnCells || spawnCells > mostSpawnCells))
        error(Text::format("Количество клеток Boost Spawn Cells должно быть от {0} до {1}.", leastSpawnCells,
                           mostSpawnCells));
    Check(model, findings).run();
    return findings;
}

}
