/*
 * Builds a level from its text and hands the way back to LevelWriter. A Reader goes through the
 * text once and fills one shared level; its helpers for lines, elements and places work on that
 * same level and report faults with their line numbers. The functions at the end differ in what
 * they do with faults: read refuses a level with faults, readPlayable also validates it, and
 * readAnyway returns what could be read.
 */
#include "models/ingame/LevelText.h"

#include "engine/base/Text.h"
#include "models/elements/InGameModelsCollection.h"
#include "models/ingame/InGameModelJsonStrategy.h"
#include "models/ingame/InGameModelValidator.h"
#include "models/ingame/LevelMechanics.h"
#include "models/ingame/LevelWriter.h"

namespace game {

namespace {

// Serves for one text. Its places_ refers to the members lines_ and level_, so a copy would still
// work on the first one's.
class Reader {
public:
    Reader(std::string_view text, std::vector<LevelText::Problem>& errors) : lines_(text, errors) {}

    // Goes on after a fault, so one run collects as many as possible, and judges at the end. The
    // order matters: readBands looks up the goals that readGoals has noted, and placeGenerators
    // needs the sectors that readPlaces sets.
    bool read() {
        level_->name = lines_.word("name");
        level_->attempts = lines_.number("attempts", 1);
        level_->goldMultiplier = lines_.number("gold", 1);
        level_->sectorTransitionThreshold = lines_.number("threshold", 0);
        level_->disableFlyThroughHoles = lines_.word("throughHoles") == "no";
        level_->limitTargetGeneration = lines_.word("limitGoals") == "yes";
        lines_.word("for"); // who gets the board: see LevelImporter
        readVersion();
        elements_.read();
        readResources();
        readGoals();
        readBands();
        readPlaces();
        LevelMechanics(lines_, *level_, elements_, places_).read();
        elements_.readFuses();
        placeGenerators();
        return lines_.areGood();
    }
    const std::shared_ptr<InGameModel>& level() const { return level_; } // as far as it could be read
    const LevelElements& elements() const { return elements_; }

    // Where the text says it; 0: nowhere.
    int lineOf(const InGameModelValidator::Fault& fault) {
        using enum InGameModelValidator::Fault::Part;
        // Parts that are not listed here belong to a place on the board, and elements_ finds their
        // line.
        static const std::map<InGameModelValidator::Fault::Part, const char*> names{
            {Gold, "gold"}, {Sectors, "sectors"}, {Goal, "goals"},  {Net, "net"},
            {Belt, "belt"}, {Tunnel, "tunnel"},   {Event, "event"}, {Level, ""}};
        auto name = names.find(fault.part);
        if (name == names.end()) return elements_.lineOf(fault.place, fault.part == Cell);
        auto lines = lines_.all(name->second);
        // For belts the index of the fault picks the line, so index 1 leads to the second "belt"
        // line. Other parts point to their first line.
        size_t index = fault.part == Belt ? size_t(fault.index) : 0;
        return index < lines.size() ? lines[index]->number : 0;
    }

private:
    // The pointer to a member lets one function fill the different amounts of both kinds. Ids
    // count from 1 in the order of adding.
    template<class T> void addResource(const char* type, int T::*field, int amount) {
        auto resource = std::make_shared<T>();
        resource->id = int(level_->gameResourceModels.size()) + 1;
        resource->type = type;
        (*resource).*field = amount;
        level_->gameResourceModels.push_back(resource);
    }
    void readResources() {
        // A missing line counts as 0 and adds no resource. Both may be given; neither is a fault
        // without a line of its own.
        int moves = lines_.number("moves", 0), seconds = lines_.number("seconds", 0);
        if (moves > 0) addResource("inGameResourceStepType", &StepsInGameResourceModel::stepCount, moves);
        if (seconds > 0) addResource("inGameResourceTime", &TimesInGameResourceModel::times, seconds);
        if (moves <= 0 && seconds <= 0) lines_.error(0, "a level has moves or seconds");
    }

    // "redBlock 20", "redBlock|blueBlock 20" for either, "cell bv_ice1 8" to clear, "make carpetCellView 40" to cover, "home" for a
    // tunnel.
    void readGoals() {
        auto* line = lines_.needed("goals");
        if (!line) return;
        for (const std::string& goal : LevelLines::pieces(line->value, ",")) {
            auto words = LevelLines::pieces(goal, " ");
            if (words == std::vector<std::string>{"home"}) {
                addGoal(goal, std::make_shared<TunnelWinConditionModel>());
                continue;
            }
            bool isCell = words[0] == "cell", makes = words[0] == "make";
            // Afterwards the words are view and count for both kinds of goal: "make carpetCellView
            // 40" leaves "carpetCellView" and 40. The word "cell" alone leaves nothing, which is
            // why the next line asks for empty words.
            if (isCell || makes) words.erase(words.begin());
            auto views = LevelLines::pieces(words.empty() ? "" : words[0], "|");
            auto count = words.size() == 2 ? Text::parse<int>(words[1]) : std::nullopt;
            if (!count || *count < 1 || views.empty()) {
                lines_.error(line->number, "wanted \"view count\", got \"" + goal + '"');
                continue;
            }
            std::vector<int> targets;
            // The same name is looked up among cells or blocks depending on the first word, and
            // the ids keep the order of the text.
            for (const std::string& view : views)
                targets.push_back(isCell || makes ? elements_.cellId(view, line->number)
                                                  : elements_.blockId(view, line->number));
            if (isCell || makes) {
                auto cells = std::make_shared<CellWinConditionModel>();
                // A goal to cover is a derived kind of the goal to clear, so the fields below are
                // filled for both alike.
                if (makes) cells = std::make_shared<MakeCellWinConditionModel>();
                // The first target is stored on its own besides the whole list, so the two have to
                // agree.
                cells->targetCell = targets[0];
                cells->targetCells = targets;
                cells->targetCellCount = *count;
                addGoal(goal, cells);
            } else {
                auto blocks = std::make_shared<BlockWinConditionModel>();
                blocks->targetBlock = targets[0];
                blocks->targetBlocks = targets;
                blocks->targetBlockCount = *count;
                addGoal(goal, blocks);
            }
        }
    }
    // Notes the goal under its text without the count, as readBands asks for it: "cell bv_ice1 8"
    // is kept as "cell bv_ice1", while "home" has no count to drop. Of two goals with the same
    // name the later one takes the entry.
    void addGoal(const std::string& text, const std::shared_ptr<WinConditionModel>& goal) {
        goal->id = int(level_->winConditionModels.size()) + 1;
        goal->type = Type::of(*goal).tag(elementType);
        goal->required = true;
        level_->winConditionModels.push_back(goal);
        auto words = LevelLines::pieces(text, " ");
        if (words.size() > 1) words.pop_back(); // how many
        goals_[Text::join(words, " ")] = goal;
    }

    void readVersion() {
        auto* line = lines_.one("adaptivity");
        if (!line) return;
        // Text that is no number becomes 0 and so fails the same check as a number out of range.
        level_->adaptivityVersion = Text::parse<int>(line->value).value_or(0);
        if (level_->adaptivityVersion < 1 || level_->adaptivityVersion > 6)
            lines_.error(line->number, "levels adapt in the ways 1 to 6");
    }

    // "redBlock 0-0.04 0.02-0.11 …", named like the goal.
    void readBands() {
        for (auto* line : lines_.all("band")) {
            auto words = LevelLines::pieces(line->value, " ");
            // The bounds are the last words and the name is what stands before them, as it may
            // have several words itself. With too few words the name is empty, no goal matches,
            // and the loop below never reads past the end.
            auto first = words.end() - std::min(std::ssize(words), std::ptrdiff_t(length));
            auto goal = goals_.find(Text::join({words.begin(), first}, " "));
            if (goal == goals_.end()) {
                lines_.error(line->number, "wanted a goal and its 20 bounds");
                continue;
            }
            for (int i = 0; i < length; ++i) {
                auto bounds = Text::split(first[i], "-");
                float least = Text::parse<float>(bounds.front()).value_or(-1);
                float most = Text::parse<float>(bounds.back()).value_or(-1);
                // The size is checked because a single number would be both bounds at once.
                // Unreadable numbers are -1 and fail the range; written as a negation, the
                // condition refuses NaN too.
                if (bounds.size() != 2 || !(0 <= least && least <= most && most <= 1))
                    lines_.error(line->number, "wanted two shares like 0.02-0.11, got " + first[i]);
                goal->second->minTargetProgress[i] = least;
                goal->second->maxTargetProgress[i] = most;
            }
        }
    }

    std::vector<IntVector2> places(const std::string& text, int line) { return places_.read(text, line); }
    // The place must be a position of the level, since the result is not checked. The callers get
    // their places from places_, which leaves out the others.
    CellPositionModel& at(IntVector2 place) {
        return *level_->getCellPositionByCoordinates(place.x, place.y);
    }

    template<class T> std::shared_ptr<T> cellOf(const char* view) {
        return std::dynamic_pointer_cast<T>(InGameModelsCollection::instance().getModel(view));
    }

    void readPlaces() {
        for (auto* line : lines_.all("teleport")) {
            auto ends = LevelLines::pieces(line->value, ">");
            if (ends.size() != 2) {
                lines_.error(line->number, "wanted \"3,2 > 5,9\"");
                continue;
            }
            // Only the first position of each end is used, even if a rectangle is given.
            auto from = places(ends[0], line->number), to = places(ends[1], line->number);
            if (from.empty() || to.empty()) continue;
            auto entrance = cellOf<TeleportInCellModel>("teleport_in");
            // The entrance carries the target, so each teleport adds a cell of its own, while the
            // exit is looked up by name. For "3,2 > 5,9" the cell at 2,1 points to column 4 and
            // row 8.
            entrance->teleportOutColumn = to[0].x;
            entrance->teleportOutRow = to[0].y;
            at(from[0]).cellStack.push_back(elements_.addCell(entrance));
            at(to[0]).cellStack.push_back(elements_.cellId("teleport_out", line->number));
        }
        places_.eachWithWord("wall", [&](IntVector2 place, const std::string& side, int line) {
            // The position of the word is the number of the bit: "up" gives 1, "right" 2, "down" 4
            // and "left" 8.
            int bit = find(side, {"up", "right", "down", "left"}, line);
            auto wall = cellOf<WallCellModel>("wall_cell");
            wall->shuffleLockBit = 1 << bit;
            at(place).cellStack.push_back(elements_.addCell(wall));
        });
        places_.eachWithWord("gravity", [&](IntVector2 place, const std::string& side, int line) {
            // The words stand in the order of GravityDir's values, which is not the order used for
            // walls.
            at(place).gravityDir = GravityDir(find(side, {"down", "left", "up", "right"}, line));
            level_->windAnimation = 1; // shows it
        });
        places_.eachWithWord("sectors", [&](IntVector2 place, const std::string& id, int line) {
            auto number = Text::parse<int>(id);
            if (!number || *number < 1 || *number > mostSectors)
                lines_.error(line, Text::format("a sector has a number from 1 to {0}", mostSectors));
            // Replaces the sectors of the position. An unreadable number falls back to 1, so the
            // list keeps an entry for those who read the first one.
            at(place).sectorIDs = {number.value_or(1)};
        });
        for (auto* line : lines_.all("spawn"))
            for (const std::string& text : LevelLines::pieces(line->value, " "))
                for (IntVector2 place : places(text, line->number))
                    level_->spawnCellPositions.push_back({place.x, place.y});
        for (auto& [name, list] : {std::pair("noShuffle", &level_->reshuffleIgnoredPositions),
                                   {"noSpawn", &level_->boostsNoSpawnPositions}})
            for (auto* line : lines_.all(name))
                for (const std::string& text : LevelLines::pieces(line->value, " "))
                    for (IntVector2 place : places(text, line->number)) list->push_back(place);
        for (auto* line : lines_.all("queue")) readQueue(*line);
        for (auto* line : lines_.all("hint")) readHint(*line);
    }

    // Gives the index of the word in the list, so the order of the list is part of the meaning. An
    // unknown word is reported and counts as the first, which lets the reading go on.
    int find(const std::string& word, std::initializer_list<const char*> words, int line) {
        auto found = std::ranges::find(words, word);
        if (found != words.end()) return int(found - words.begin());
        lines_.error(line, "what is " + word + '?');
        return 0;
    }

    // The first word is the place, and just its first position counts. The others are blocks in
    // their order, or a repeat such as "x3".
    void readQueue(const LevelLines::Line& line) {
        auto words = LevelLines::pieces(line.value, " ");
        auto at = words.empty() ? std::vector<IntVector2>() : places(words[0], line.number);
        if (at.empty()) return;
        GenerationQueueSettingsModel queue{{}, at[0].x, at[0].y, 1, true};
        for (size_t i = 1; i < words.size(); ++i) {
            // The letter alone does not decide: without a number behind it the word is looked up
            // as a block. If several repeats are given, the last one holds.
            if (words[i][0] == 'x' && Text::parse<int>(words[i].substr(1)))
                queue.repeat = *Text::parse<int>(words[i].substr(1));
            else if (elements_.blockId(words[i], line.number))
                queue.views.push_back(words[i]);
        }
        level_->queues.setGenerationQueueSettings(queue);
    }

    // "0 "Key" 3,3 4,3 | 5,3": after how many moves, what it says, which blocks to swap, which cells it shows beside them.
    void readHint(const LevelLines::Line& line) {
        // The quotes must cut the line into exactly three parts, so the message itself cannot
        // contain a quote.
        auto parts = Text::split(line.value, "\"");
        auto step = parts.size() == 3 ? Text::parse<int>(Text::trim(parts[0])) : std::nullopt;
        if (!step || *step < 0) return lines_.error(line.number, "wanted: 0 \"Key\" 3,3 4,3 | 5,3");
        InGameHintNewModel hint;
        hint.moves = *step;
        hint.message = parts[1];
        bool isSwapped = true;
        // Blanks are put around the bar so that it becomes a word of its own even in "4,3|5,3".
        for (const std::string& text : LevelLines::pieces(Text::replace(parts[2], "|", " | "), " ")) {
            if (text == "|")
                isSwapped = false;
            else if (text.starts_with("tag="))
                hint.tag = text.substr(4);
            else if (text.starts_with("boost="))
                teach(hint, text.substr(6), line.number);
            else
                for (IntVector2 place : places(text, line.number)) {
                    // Every place is shown, but those behind the bar cannot be moved. In "3,3 4,3
                    // | 5,3" three cells are visible and the first two are unlocked.
                    hint.visibleCellPos.push_back(place);
                    if (isSwapped) hint.unlockedCellPos.push_back(place);
                }
        }
        level_->newHints.push_back(hint);
    }
    void teach(InGameHintNewModel& hint, const std::string& boost, int line) {
        auto& known = InGameHintNewModel::boostSkillNames;
        auto found = std::ranges::find(known, boost);
        if (found == known.end()) return lines_.error(line, "there is no boost " + boost);
        hint.hintType = InGameHintNewModel::BoosterHint;
        // The boost is stored as its position in the list of names, so that order must not change
        // on its own.
        hint.boostIndex = int(found - known.begin());
    }

    // Adds one generator cell with the rules of the whole level and puts the same id on all the
    // tops. It is stacked last, above what readPlaces has put there.
    void placeGenerators() {
        auto generator = cellOf<BlockGeneratorCellModel>("blockGeneratorCell");
        for (auto& rule : level_->generationRulesModels) generator->generationRules.push_back(rule->id);
        int id = elements_.addCell(generator);
        std::vector<IntVector2> tops;
        for (auto* line : lines_.all("generators"))
            for (const std::string& text : LevelLines::pieces(line->value, " "))
                for (IntVector2 place : places(text, line->number)) tops.push_back(place);
        // Without places in the text, each column gets a generator at the topmost position of each
        // of its sectors. If a column has the sectors 2, 2, 1, 1 from the top, the first and the
        // third position get one.
        if (tops.empty())
            for (int column = 0; column < level_->gridWidth; ++column) {
                std::set<int> sectors;
                for (int row = level_->gridHeight - 1; row >= 0; --row)
                    if (auto position = level_->getCellPositionByCoordinates(column, row);
                        position && sectors.insert(position->sectorIDs[0]).second)
                        tops.push_back({column, row});
            }
        for (IntVector2 place : tops) at(place).cellStack.push_back(id);
    }

    static constexpr int length = WinConditionModel::targetProgressLength, mostSectors = 20;

    // Members are set up in this order, and elements_ and places_ are built from the two before
    // them, so lines_ and level_ must stay first.
    LevelLines lines_;
    std::shared_ptr<InGameModel> level_ = std::make_shared<InGameModel>();
    LevelElements elements_{lines_, *level_};
    LevelPlaces places_{lines_, *level_};
    std::map<std::string, std::shared_ptr<WinConditionModel>> goals_; // as the text names them
};

}

// Gives null as soon as one fault was found; the faults are then in the caller's list.
std::shared_ptr<InGameModel> LevelText::read(std::string_view text, std::vector<Problem>& errors) {
    Reader reader(text, errors);
    return reader.read() ? reader.level() : nullptr;
}

// Three checks in turn: the text, the rules of the validator, and the JSON strategy. The list of
// errors must come in empty, since the later steps and the result depend on whether anything is in
// it.
std::shared_ptr<InGameModel> LevelText::readPlayable(std::string_view text, std::vector<Problem>& errors,
                                                     std::vector<Problem>& warnings) {
    Reader reader(text, errors);
    if (!reader.read()) return nullptr;
    auto findings = InGameModelValidator::validateModel(*reader.level());
    // The validator knows nothing of the text, so the Reader, which still has the lines, finds the
    // number for each fault.
    for (auto& fault : findings.errors) errors.push_back({reader.lineOf(fault), fault.toString()});
    for (auto& warning : findings.warnings) warnings.push_back({0, warning});
    // Asked only when nothing else is wrong, and reported without a line.
    if (std::string fault = errors.empty() ? InGameModelJsonStrategy::faultOf(*reader.level()) : "";
        !fault.empty())
        errors.push_back({0, fault});
    return errors.empty() ? reader.level() : nullptr;
}

// Ignores whether the reading went well. Ids without a model are taken off the stacks, so that
// those that remain can be looked up in the level.
LevelText::Reading LevelText::readAnyway(std::string_view text, std::vector<Problem>& errors) {
    Reader reader(text, errors);
    reader.read();
    auto level = reader.level();
    for (auto& position : level->cellPositionModels) {
        std::erase_if(position->blockStack, [&](int id) { return !level->getBlockModelByID(id); });
        std::erase_if(position->cellStack, [&](int id) { return !InGameModel::byId(level->cellBank, id); });
    }
    return {level, reader.elements().own()};
}

// The old text goes along to the writer, which reports its problems in the same list form as the
// readers.
std::string LevelText::write(const InGameModel& board, std::string_view oldText,
                             std::vector<Problem>& errors) {
    return LevelWriter(board).write(oldText, errors);
}

}
