/*
 * Turns a level's model back into the words of its text, one kind of line at a time. say looks a
 * kind up in a table and runs the method that gathers that part of the model, while blocksAt and
 * groundAt give the names for one place in the two pictures. They all lean on two indexes built by
 * the constructor, positions by place and cells by id, and on cached names. Where the model holds
 * something these words can't express, the methods throw an Error instead of leaving it out
 * quietly. Places are counted from 0 in the model and from 1 in the text.
 */
#include "models/ingame/LevelWords.h"

#include "engine/base/Text.h"
#include "models/elements/BlockKinds.h"
#include "models/ingame/LevelPlaces.h"

namespace game {

namespace {

// Start of the messages for things the model can hold but the text can't; what follows names the
// thing.
constexpr const char* noWord = "a level's text has no word for ";

// A usual value becomes an empty text, so number(1, 1) gives "" and number(3, 1) gives "3".
std::string number(int value, int usual) { return value == usual ? "" : std::to_string(value); }

// What a line of its own puts onto the ground.
bool hasOwnLine(const CellModel& cell) {
    // groundAt skips these cells because teleport, wall, net, generators, bears and crabs report
    // them. A type added here needs such a method as well, or it would vanish from the text
    // without an error.
    return dynamic_cast<const TeleportInCellModel*>(&cell) ||
           dynamic_cast<const TeleportOutCellModel*>(&cell) || dynamic_cast<const WallCellModel*>(&cell) ||
           dynamic_cast<const BlockCatchCellModel*>(&cell) ||
           dynamic_cast<const BlockGeneratorCellModel*>(&cell) || dynamic_cast<const BearCellModel*>(&cell) ||
           dynamic_cast<const ArisingBlockGeneratorCellModel*>(&cell);
}

}

LevelWords::LevelWords(const InGameModel& level, LevelNames& names) : level_(level), names_(names) {
    // emplace keeps the first position if two share a place, so a later one would be ignored.
    for (auto& position : level.cellPositionModels)
        places_.emplace(IntVector2{position->column, position->row}, position);
    for (auto& cell : level.cellBank) cells_.emplace(cell->id, cell);
}

// Each name here needs an entry in the table in say, whose at() throws std::out_of_range for a
// kind it doesn't know.
const std::vector<std::string>& LevelWords::kinds() {
    static const std::vector<std::string> kinds{
        "name",       "moves", "seconds", "attempts",  "gold",    "threshold", "throughHoles", "limitGoals",
        "adaptivity", "goals", "band",    "colours",   "sectors", "teleport",  "wall",         "gravity",
        "generators", "spawn", "noSpawn", "noShuffle", "queue",   "hint",      "belt",         "tunnel",
        "net",        "crabs", "event",   "surprise",  "bears",   "tnt"};
    return kinds;
}

LevelWords::Lines LevelWords::say(const std::string& kind) {
    using Say = std::function<Lines(LevelWords&)>;
    // For lists that hold their places as IntVector2. Going through a set drops duplicates and the
    // list's own order.
    auto places = [](const auto& list) {
        Places all;
        for (auto& place : list) all.insert(place);
        return line(LevelPlaces::say(all));
    };
    // Built at the first call and kept for all later ones, which is why the entries capture places
    // by value: a reference would dangle once that call is over. checkRest hangs on "name", so the
    // things for which there is no line at all are looked for when that kind is asked, and not
    // with the others.
    static const std::map<std::string, Say> words{
        {"name", [](auto& my) { return my.checkRest(), line(my.level_.name); }},
        {"moves", [](auto& my) { return my.sayBudget("moves"); }},
        {"seconds", [](auto& my) { return my.sayBudget("seconds"); }},
        {"attempts", [](auto& my) { return line(number(my.level_.attempts, 1)); }},
        {"gold", [](auto& my) { return line(number(my.level_.goldMultiplier, 1)); }},
        {"threshold", [](auto& my) { return line(number(my.level_.sectorTransitionThreshold, 0)); }},
        {"throughHoles", [](auto& my) { return line(my.level_.disableFlyThroughHoles ? "no" : ""); }},
        {"limitGoals", [](auto& my) { return line(my.level_.limitTargetGeneration ? "yes" : ""); }},
        {"adaptivity", [](auto& my) { return line(number(my.level_.adaptivityVersion, 0)); }},
        {"goals", &LevelWords::sayGoals},
        {"band", &LevelWords::sayBands},
        {"colours", &LevelWords::sayColours},
        {"sectors", &LevelWords::saySectors},
        {"teleport", &LevelWords::sayTeleports},
        {"wall", &LevelWords::sayWalls},
        {"gravity", &LevelWords::sayGravity},
        {"generators", &LevelWords::sayGenerators},
        {"spawn",
         [](auto& my) {
             // These entries carry columm and row instead of being an IntVector2, so the shared
             // lambda can't take them.
             Places all;
             for (auto& place : my.level_.spawnCellPositions) all.insert({place.columm, place.row});
             return line(LevelPlaces::say(all));
         }},
        {"noSpawn", [places](auto& my) { return places(my.level_.boostsNoSpawnPositions); }},
        {"noShuffle", [places](auto& my) { return places(my.level_.reshuffleIgnoredPositions); }},
        {"queue", &LevelWords::sayQueues},
        {"hint", &LevelWords::sayHints},
        {"belt", &LevelWords::sayBelts},
        {"tunnel", &LevelWords::sayTunnel},
        {"net", &LevelWords::sayNets},
        {"crabs", &LevelWords::sayCrabs},
        {"event", &LevelWords::sayEvents},
        {"surprise", &LevelWords::saySurprise},
        {"bears", &LevelWords::sayBears},
        {"tnt", &LevelWords::sayFuses},
    };
    return words.at(kind)(*this);
}

// The name comes from names_ the first time an id is met and from the cache afterwards. Goals,
// queues of checks and pictures thus use the same word for the same block.
std::string LevelWords::blockName(int id) {
    auto [name, isNew] = blockNames_.try_emplace(id);
    if (isNew) name->second = names_.ofBlock(level_, id);
    return name->second;
}

std::string LevelWords::cellName(int id) {
    auto [name, isNew] = cellNames_.try_emplace(id);
    if (isNew) name->second = names_.ofCell(level_, id);
    return name->second;
}

// Names from the outside in, as the legend has them. The model's stack runs the other way, so each
// name goes to the front: a blockStack of 7, 9 gives the name of 9, then that of 7. A place
// without a position makes at() throw.
LevelWords::Stack LevelWords::blocksAt(IntVector2 place) {
    Stack stack;
    for (int id : places_.at(place)->blockStack) stack.insert(stack.begin(), blockName(id));
    return stack;
}

// Unlike blockStack, cellStack is already in the order of the text and is not reversed. The plain
// cell has to be the last one; it is checked and then taken off, since the picture takes it for
// granted. A place with nothing but the plain cell gives an empty stack.
LevelWords::Stack LevelWords::groundAt(IntVector2 place) {
    Stack stack;
    for (int id : places_.at(place)->cellStack) {
        // An id that isn't in the bank is not skipped but goes on to cellName.
        auto cell = cells_.find(id);
        if (cell == cells_.end() || !hasOwnLine(*cell->second)) stack.push_back(cellName(id));
    }
    if (stack.empty() || stack.back() != "simple cell")
        throw Error(Text::format("{0}a place without a plain cell below all others (column {1}, row {2})",
                                 noWord, place.x + 1, place.y + 1));
    stack.pop_back();
    return stack;
}

// All cells of one type, by place. Only places that have at least one get an entry, so callers may
// use the first of a list without asking whether it's empty. Several in one place stay in the
// order of the stack, and ids missing from the bank are passed over.
template<class T> std::map<IntVector2, std::vector<std::shared_ptr<T>>> LevelWords::cellsOf() const {
    std::map<IntVector2, std::vector<std::shared_ptr<T>>> found;
    for (auto& [place, position] : places_)
        for (int id : position->cellStack)
            if (auto cell = cells_.find(id); cell != cells_.end())
                if (auto one = std::dynamic_pointer_cast<T>(cell->second)) found[place].push_back(one);
    return found;
}

template<class T> LevelWords::Places LevelWords::placesOf() const {
    Places places;
    for (auto& [place, cells] : cellsOf<T>()) places.insert(place);
    return places;
}

// Throws for what no kind of line could say, so that writing a level can't lose it silently. A new
// field of the model without a word of its own belongs in this list.
void LevelWords::checkRest() const {
    const std::pair<bool, const char*> unsaid[]{
        {level_.isAdaptivityEnabled, "isAdaptivityEnabled"},
        {level_.maxSameInColumn != 0, "maxSameInColumn"},
        {level_.accumulatableBoostAmount != 0, "accumulatableBoostAmount"},
        {!level_.hints.empty(), "hints of the older form"},
        {!level_.matchBlockingPositions.empty(), "places whose block must match nothing"},
        {!level_.voidCells.empty(), "void cells"},
        {!level_.randomBlockPositions.empty(), "groups of random blocks"},
    };
    for (auto& [isThere, what] : unsaid)
        if (isThere) throw Error(noWord + std::string(what));
    for (auto& [place, position] : places_)
        if (place.x < 0 || place.x >= level_.gridWidth || place.y < 0 || place.y >= level_.gridHeight)
            throw Error("a position lies outside of the grid");
    for (auto& [place, position] : places_)
        for (int id : position->blockStack) {
            // Null for blocks that aren't large; the loop below then does nothing and no parts are
            // compared.
            auto large = std::dynamic_pointer_cast<CompositionBlockModel>(level_.getBlockModelByID(id));
            // The text says only where a large block's head stands, so its parts must fill the
            // square to the right of it and below. For a head at column 2, row 5 these are 2,5 3,5
            // 2,4 and 3,4. Both are sets, so the order of the parts doesn't matter, and a block
            // that lists none passes.
            Places parts,
                usual{place, place + IntVector2{1, 0}, place - IntVector2{0, 1}, place + IntVector2{1, -1}};
            for (size_t i = 0; large && i < large->triggerBlocksColumns.size(); ++i)
                parts.insert({large->triggerBlocksColumns[i], large->triggerBlocksRows.at(i)});
            if (!parts.empty() && parts != usual)
                throw Error(noWord + ("the places where the parts of " + large->view + " stand"));
        }
}

// Serves both "moves" and "seconds". It goes through all budgets either way, so one of another
// type throws whichever of the two is asked for.
LevelWords::Lines LevelWords::sayBudget(const std::string& kind) const {
    Lines lines;
    for (auto& one : level_.gameResourceModels) {
        auto* steps = dynamic_cast<const StepsInGameResourceModel*>(one.get());
        auto* seconds = dynamic_cast<const TimesInGameResourceModel*>(one.get());
        if (!steps && !seconds) throw Error(noWord + ("the budget " + one->type));
        // True for steps when moves are asked for, and for times when seconds are; the other sort
        // is left to the other call.
        if ((kind == "moves") == bool(steps))
            lines.push_back(std::to_string(steps ? steps->stepCount : seconds->times));
    }
    return lines;
}

// The goal without its count, shared by sayGoals and sayBands so that a band names its goal just
// as the goals line does. Several targets are joined, as in "redBlock|blueBlock".
std::string LevelWords::goalName(const WinConditionModel& goal) {
    if (!goal.required || !goal.modifications.empty())
        throw Error(noWord + std::string("a goal that needn't be reached"));
    Lines views;
    if (dynamic_cast<const TunnelWinConditionModel*>(&goal)) return "home";
    if (auto* blocks = dynamic_cast<const BlockWinConditionModel*>(&goal)) {
        for (int id : blocks->targetBlocks) views.push_back(blockName(id));
        return Text::join(views, "|");
    }
    auto* cells = dynamic_cast<const CellWinConditionModel*>(&goal);
    if (!cells) throw Error(noWord + ("the goal " + goal.type));
    for (int id : cells->targetCells) views.push_back(cellName(id));
    // A goal of making cells is a cell goal too, so it gets past the cast above and is told apart
    // only by its first word.
    return (dynamic_cast<const MakeCellWinConditionModel*>(&goal) ? "make " : "cell ") +
           Text::join(views, "|");
}

LevelWords::Lines LevelWords::sayGoals() {
    Lines goals;
    for (auto& goal : level_.winConditionModels) {
        std::string text = goalName(*goal);
        if (auto* blocks = dynamic_cast<const BlockWinConditionModel*>(goal.get()))
            text += " " + std::to_string(blocks->targetBlockCount);
        if (auto* cells = dynamic_cast<const CellWinConditionModel*>(goal.get()))
            text += " " + std::to_string(cells->targetCellCount);
        goals.push_back(text);
    }
    return line(Text::join(goals, ", "));
}

// One line for each goal whose progress is bounded. The bounds are rounded to four decimals, and
// if one list is longer than the other, its surplus is left out.
LevelWords::Lines LevelWords::sayBands() {
    Lines bands;
    auto isAll = [](const std::vector<float>& bounds, float value) {
        return std::ranges::all_of(bounds, [&](float one) { return one == value; });
    };
    for (auto& goal : level_.winConditionModels) {
        auto &least = goal->minTargetProgress, &most = goal->maxTargetProgress;
        // Bounds of 0 and 1 throughout limit nothing. Empty lists count as such, too, because
        // all_of is true for them.
        if (isAll(least, 0) && isAll(most, 1)) continue;
        std::string text = goalName(*goal);
        for (size_t i = 0; i < std::min(least.size(), most.size()); ++i)
            text += " " + Text::toText(least[i], "0.####") + "-" + Text::toText(most[i], "0.####");
        bands.push_back(text);
    }
    return bands;
}

// Chances are written relative to the greatest one, so only their proportions survive. With
// chances of 40, 40 and 20 for red, green and blue, the weights are 1, 1 and 0.5, and the text is
// "red green blue 0.5".
LevelWords::Lines LevelWords::sayColours() {
    Lines words;
    float most = 0;
    for (auto& rule : level_.generationRulesModels) most = std::max(most, rule->chance);
    for (auto& rule : level_.generationRulesModels) {
        // A colour and a weight are all that this line can hold, so a rule with several blocks or
        // any condition is refused.
        if (rule->blocks.size() != 1 || rule->layerId || rule->blockCompatibilityMask || rule->maxOnGrid ||
            rule->minOnGrid || rule->stopGenerationCondition > 0)
            throw Error(noWord + std::string("generators that don't just drop one colour or another"));
        std::string name = blockName(rule->blocks[0]);
        if (!name.ends_with("Block")) throw Error(noWord + ("a generator of " + name));
        // Takes off the five letters of "Block", which the check above has made sure of. cyanBlock
        // is the exception: its word is orange.
        words.push_back(name == "cyanBlock" ? "orange" : name.substr(0, name.size() - 5));
        float weight = rule->chance / most;
        // The tolerance is half of the last decimal written: a weight that would be rounded to 1
        // is left out. Small ones get eight decimals, as 0.00004 would become 0 with four.
        if (std::abs(weight - 1) > 0.00005f)
            words.push_back(Text::toText(weight, weight < 0.01f ? "0.########" : "0.####"));
    }
    return line(Text::join(words, " "));
}

// Areas give the text, cells are only counted against them. Neighbouring areas of one size are
// merged and their order is kept: 1x2, 1x2, 2x2, 1x2 becomes "2 1x2, 1 2x2, 1 1x2".
LevelWords::Lines LevelWords::sayBears() {
    std::vector<std::pair<std::string, int>> sizes; // in their order
    std::map<std::string, int> cells;
    for (auto& [place, bears] : cellsOf<BearCellModel>())
        for (auto& bear : bears) ++cells[Text::format("{0}x{1}", bear->width, bear->height)];
    for (auto& area : level_.bearAreas) {
        std::string size = Text::format("{0}x{1}", area.bearWidth, area.bearHeight);
        if (sizes.empty() || sizes.back().first != size) sizes.emplace_back(size, 0);
        ++sizes.back().second;
        --cells[size];
    }
    Lines entries;
    // Each bear cell added one and each area took one away, so anything but 0 means that a size
    // has more of the one than of the other.
    for (auto& [size, count] : cells)
        if (count) throw Error(noWord + std::string("bears that aren't where they may hide"));
    for (auto& [size, count] : sizes) entries.push_back(std::to_string(count) + " " + size);
    return line(Text::join(entries, ", "));
}

// There is one line for all surprises of the level, so those in the bank must agree. Their texts
// go into a set, in which equal ones fall together and a second one is an error.
LevelWords::Lines LevelWords::saySurprise() {
    std::set<std::string> contents;
    for (auto& block : level_.blockBank) {
        auto* surprise = dynamic_cast<const SurpriseBlockModel*>(block.get());
        if (!surprise) continue;
        auto& chances = surprise->countProbabilities;
        auto isSame = [](const std::vector<float>& list, size_t from) {
            return std::all_of(list.begin() + std::ptrdiff_t(from), list.end(),
                               [&](float one) { return std::abs(one - list.back()) < 0.001f; });
        };
        // Entry i is the chance that i + 1 things come out. Leading zeros are skipped and the rest
        // must be equal: 0, 0.5, 0.5 gives "2-3", and 0, 0, 1 gives "3". A zero further on, as in
        // 0.5, 0, 0.5, is refused.
        size_t from =
            size_t(std::ranges::find_if(chances, [](float one) { return one > 0; }) - chances.begin());
        if (!isSame(chances, from) || !isSame(surprise->spawnProbabilities, 0))
            throw Error(noWord + std::string("a surprise with chances of its own"));
        Lines words;
        if (!chances.empty())
            words = {std::to_string(from + 1) +
                     (from + 1 < chances.size() ? "-" + std::to_string(chances.size()) : "")};
        for (int id : surprise->spawningBlocks) words.push_back(blockName(id));
        contents.insert(Text::join(words, " "));
    }
    if (contents.size() > 1) throw Error(noWord + std::string("surprises with different things in them"));
    return contents.empty() ? Lines() : line(*contents.begin());
}

// The first keg in the bank that the level needs has the usual fuse.
LevelWords::Lines LevelWords::sayFuses() const {
    // Kegs count as needed if they stand on the board, are the target of a goal or wait in a
    // queue. Queues know blocks by view, the other two by id, hence two sets. Kegs that merely lie
    // in the bank don't decide the usual fuse.
    std::set<int> needed;
    std::set<std::string> queued;
    for (auto& [place, position] : places_)
        needed.insert(position->blockStack.begin(), position->blockStack.end());
    for (auto& goal : level_.winConditionModels)
        if (auto* blocks = dynamic_cast<const BlockWinConditionModel*>(goal.get()))
            needed.insert(blocks->targetBlocks.begin(), blocks->targetBlocks.end());
    for (auto& queue : level_.queues.elements) queued.insert(queue.views.begin(), queue.views.end());
    int usual = 0;
    for (auto& block : level_.blockBank)
        if (auto* keg = dynamic_cast<const TntBlockModel*>(block.get());
            keg && !usual && (needed.contains(keg->id) || queued.contains(keg->view)))
            usual = keg->stepCount;
    std::map<std::string, Places> others;
    for (auto& [place, position] : places_) {
        std::vector<int> fuses;
        for (int id : position->blockStack)
            if (auto keg = std::dynamic_pointer_cast<TntBlockModel>(level_.getBlockModelByID(id)))
                fuses.push_back(keg->stepCount);
        // Also true for a place without kegs, where both sides are 0, so fuses[0] below exists. If
        // the usual fuse is 12 and the keg at column 2, row 3 has 8, the text is "12, 3,4 8".
        if (std::ranges::count(fuses, usual) == std::ssize(fuses)) continue;
        if (fuses.size() > 1)
            throw Error(noWord + std::string("several kegs in one place with fuses of their own"));
        others[std::to_string(fuses[0])].insert(place);
    }
    std::string text = usual ? std::to_string(usual) : "";
    if (!others.empty()) text += (usual ? ", " : "") + LevelPlaces::sayEach(others);
    return line(text);
}

// Entrances and ends have to pair off one to one. Each entrance takes its end out of the set, so a
// second entrance to the same end finds nothing and throws, as does an end that is left over.
LevelWords::Lines LevelWords::sayTeleports() const {
    Lines lines;
    auto ends = placesOf<TeleportOutCellModel>();
    for (auto& [place, entrances] : cellsOf<TeleportInCellModel>())
        for (auto& entrance : entrances) {
            IntVector2 end{entrance->teleportOutColumn, entrance->teleportOutRow};
            if (!ends.erase(end)) throw Error(noWord + std::string("a teleport without an end of its own"));
            lines.push_back(LevelPlaces::say({place}) + " > " + LevelPlaces::say({end}));
        }
    if (!ends.empty()) throw Error(noWord + std::string("the end of no teleport"));
    return lines;
}

LevelWords::Lines LevelWords::sayWalls() const {
    std::map<std::string, Places> walls;
    for (auto& [place, some] : cellsOf<WallCellModel>())
        for (auto& wall : some) {
            // One bit for each side. A sum such as 3, for up and right in a single cell, has no
            // word, but two separate walls in one place do.
            int side = wall->shuffleLockBit;
            std::string word = side == 1   ? "up"
                               : side == 2 ? "right"
                               : side == 4 ? "down"
                               : side == 8 ? "left"
                                           : "";
            if (word.empty() || !walls[word].insert(place).second)
                throw Error(noWord + std::string("a wall on several sides, or twice on one"));
        }
    return line(LevelPlaces::sayEach(walls));
}

LevelWords::Lines LevelWords::sayGravity() const {
    // Indexed by the number of GravityDir, so the order must follow that of the enum.
    static constexpr const char* words[]{"down", "left", "up", "right"};
    std::map<std::string, Places> places;
    for (auto& [place, position] : places_)
        if (position->gravityDir != GravityDir::Down) places[words[int(position->gravityDir)]].insert(place);
    return line(LevelPlaces::sayEach(places));
}

LevelWords::Lines LevelWords::saySectors() const {
    std::map<std::string, Places> sectors;
    for (auto& [place, position] : places_) {
        if (position->sectorIDs.size() != 1)
            throw Error(noWord + std::string("a place in several sectors, or in none"));
        sectors[std::to_string(position->sectorIDs[0])].insert(place);
    }
    // A level that lies wholly in sector 1 needs no line.
    return sectors.size() == 1 && sectors.contains("1") ? Lines() : line(LevelPlaces::sayEach(sectors));
}

// Says nothing if the generators stand just where they would without a line. A generator may list
// no rules or all of the level's, but not a selection, since the text has no way to tell which.
LevelWords::Lines LevelWords::sayGenerators() const {
    auto generators = cellsOf<BlockGeneratorCellModel>();
    std::set<int> all;
    for (auto& rule : level_.generationRulesModels) all.insert(rule->id);
    Places places, usual;
    for (auto& [place, some] : generators) {
        places.insert(place);
        std::set rules(some[0]->generationRules.begin(), some[0]->generationRules.end());
        if (some.size() > 1 || (!rules.empty() && rules != all) || !some[0]->sectorList.empty())
            throw Error(noWord + std::string("a generator with rules of its own"));
    }
    std::map<std::pair<int, int>, IntVector2> tops; // of each column in each sector
    // Later places overwrite earlier ones, so the last of each column and sector stays. That it's
    // the top one rests on IntVector2 sorting higher rows after lower ones within a column.
    for (auto& [place, position] : places_)
        tops[{place.x, position->sectorIDs.empty() ? 0 : position->sectorIDs[0]}] = place;
    for (auto& [column, place] : tops) usual.insert(place);
    return places == usual ? Lines() : line(LevelPlaces::say(places));
}

// A queue without blocks is passed over before anything else about it is checked. The repeat is
// written only if it isn't 1, as in "3,9 redBlock blueBlock x2".
LevelWords::Lines LevelWords::sayQueues() const {
    Lines lines;
    for (auto& queue : level_.queues.elements) {
        if (queue.views.empty()) continue;
        if (!queue.show) throw Error(noWord + std::string("a queue that isn't shown"));
        std::string times = queue.repeat == 1 ? "" : " x" + std::to_string(queue.repeat);
        lines.push_back(LevelPlaces::say({{queue.column, queue.row}}) + " " + Text::join(queue.views, " ") +
                        times);
    }
    return lines;
}

// The point from which belts, the tunnel and events count their places: the lowest column and the
// lowest row of the sector with the smallest number. The two are found separately, so there
// needn't be a position at that corner.
IntVector2 LevelWords::firstCorner() const {
    auto sectorOf = [](const auto& one) {
        return one.second->sectorIDs.empty() ? 0 : one.second->sectorIDs[0];
    };
    if (places_.empty()) return {};
    int first = sectorOf(*std::ranges::min_element(places_, {}, sectorOf));
    // Starts at the grid's size, which is beyond every position that checkRest lets pass.
    IntVector2 corner{level_.gridWidth, level_.gridHeight};
    for (auto& one : places_)
        if (sectorOf(one) == first)
            corner = {std::min(corner.x, one.first.x), std::min(corner.y, one.first.y)};
    return corner;
}

// Only the corners, and its ends.
std::string LevelWords::sayWay(const std::vector<IntVector2>& way, bool isRound) const {
    Lines words;
    IntVector2 corner = firstCorner();
    for (size_t i = 0; i < way.size(); ++i) {
        bool isEnd = i == 0 || (i + 1 == way.size() && !isRound);
        // Wraps round to the start for the last place of a belt. On an open way the last place is
        // an end and is kept regardless.
        IntVector2 next = way[(i + 1) % way.size()];
        // A place is dropped if the step to it equals the step away from it. In 0,0 1,0 2,0 2,1
        // that is only 1,0. The first place is kept even on a straight stretch of a belt, and
        // testing isEnd first keeps i - 1 from going below 0.
        if (isEnd || way[i] - way[i - 1] != next - way[i])
            words.push_back(LevelPlaces::say({way[i] + corner}));
    }
    return Text::join(words, " ");
}

LevelWords::Lines LevelWords::sayBelts() const {
    Lines lines;
    for (auto& belt : level_.conveyers) {
        // The text has no word for colours, so a belt that isn't red can't be written.
        if (belt->conveyerColor != InGameConveyerModel::Color::Red)
            throw Error(noWord + std::string("a belt's colour"));
        std::vector<IntVector2> way;
        for (auto& node : belt->conveyerNodes) way.push_back({node.col, node.row});
        lines.push_back(sayWay(way, true));
    }
    return lines;
}

LevelWords::Lines LevelWords::sayTunnel() const {
    auto& tunnel = level_.tunnel;
    if (!tunnel.isInited()) return {};
    if (!tunnel.forbidFallIntoTunnel) throw Error(noWord + std::string("a tunnel into which blocks fall"));
    std::vector<IntVector2> way = tunnel.path;
    // Start and finish are kept apart from the path in the model. They are put around it so that
    // sayWay writes them as the two ends.
    way.insert(way.begin(), {tunnel.startCol, tunnel.startRow});
    way.push_back({tunnel.finishCol, tunnel.finishRow});
    return line(sayWay(way, false));
}

// Nets are grouped by the name of what they catch. One place may have several nets as long as
// these names differ.
LevelWords::Lines LevelWords::sayNets() {
    std::map<std::string, Places> nets;
    for (auto& [place, some] : cellsOf<BlockCatchCellModel>())
        for (auto& net : some)
            if (!nets[blockName(net->targetBlock)].insert(place).second)
                throw Error(noWord + std::string("two nets for one thing in one place"));
    return line(LevelPlaces::sayEach(nets));
}

LevelWords::Lines LevelWords::sayCrabs() const {
    auto places = placesOf<ArisingBlockGeneratorCellModel>();
    if (!level_.arisingModel && places.empty()) return {};
    if (!level_.arisingModel) throw Error(noWord + std::string("places where crabs never come"));
    std::string text = "every";
    // The model holds one less than the text says: intervals of 1 and 2 are written as "every 2
    // 3".
    for (int moves : level_.arisingModel->intervals) text += " " + std::to_string(moves + 1);
    return {text + ", most " + std::to_string(level_.arisingModel->maxOnGrid) + ", from " +
            LevelPlaces::say(places)};
}

LevelWords::Lines LevelWords::sayEvents() const {
    Lines lines;
    std::string last;
    for (auto& event : level_.events) {
        std::string when = std::to_string(event.moveNumber) + (event.orEarlier ? " or earlier" : "");
        // Only the event just before is compared, so neighbours with the same moment share a line
        // and the order is kept. "3" and "3 or earlier" are different moments.
        if (lines.empty() || when != last) lines.push_back(when);
        lines.back() +=
            " " + event.type + " " + LevelPlaces::say({IntVector2{event.column, event.row} + firstCorner()});
        last = when;
    }
    return lines;
}

LevelWords::Lines LevelWords::sayHints() const {
    Lines lines;
    for (auto& hint : level_.newHints) {
        auto& boosts = InGameHintNewModel::boostSkillNames;
        bool isBoost = hint.boostIndex >= 0 && hint.boostIndex < int(boosts.size());
        // The tool and the type of hint must agree, because the text shows a tool only by "boost="
        // and has no word for the type itself.
        if (hint.isFingerDisabled || isBoost != (hint.hintType == InGameHintNewModel::BoosterHint))
            throw Error(noWord + ("the hint " + hint.message + " without its finger"));
        std::string text = std::to_string(hint.moves) + " \"" + hint.message + "\"";
        if (isBoost) text += " boost=" + boosts[size_t(hint.boostIndex)];
        if (!hint.tag.empty()) text += " tag=" + hint.tag;
        Places shown(hint.visibleCellPos.begin(), hint.visibleCellPos.end());
        // These are written one by one, in their order, instead of being gathered into ranges.
        // What is visible besides them remains in shown and goes behind the bar: 3,3 and 4,3 to
        // swap with 5,3 visible as well gives "3,3 4,3 | 5,3".
        for (IntVector2 place : hint.unlockedCellPos) {
            text += " " + LevelPlaces::say({place});
            shown.erase(place);
        }
        lines.push_back(text + (shown.empty() ? "" : " | " + LevelPlaces::say(shown)));
    }
    return lines;
}

}
