#include "models/ingame/LevelText.h"

#include "engine/base/Text.h"
#include "models/elements/BlockKinds.h"
#include "models/elements/InGameModelsCollection.h"

namespace game {

namespace {

constexpr int firstId = 1000; // built-in elements have those below

using Stack = std::vector<std::string>; // views, from the outside in

const std::map<char, Stack> boardSigns{
    {'o', {"randomBlock"}},
    {'R', {"redBlock"}},
    {'G', {"greenBlock"}},
    {'B', {"blueBlock"}},
    {'Y', {"yellowBlock"}},
    {'P', {"purpleBlock"}},
    {'O', {"cyanBlock"}},
    {'1', {"bv_box1"}},
    {'2', {"bv_box2"}},
    {'3', {"bv_box3"}},
    {'4', {"bv_box4"}},
    {'5', {"bv_box5"}},
    {'x', {"bv_chain1", "randomBlock"}},
    {'X', {"bv_chain2", "randomBlock"}},
    {'#', {"rockBlockView3"}},
    {'*', {"iceBlock1", "randomBlock"}},
    {'.', {}},
};
const std::map<char, Stack> groundSigns{
    {'.', {}}, {'i', {"bv_ice1"}}, {'j', {"bv_ice2"}}, {'k', {"bv_ice3"}}, {'c', {"carpetCellView"}}};

class Reader {
public:
    Reader(std::string_view text, std::vector<LevelText::Problem>& errors) : errors_(errors) {
        int number = 0;
        for (std::string line : Text::split(text, "\n")) {
            ++number;
            if (size_t comment = line.find(" #"); comment != line.npos && line.find(':') != line.npos)
                line.resize(comment);
            if (line.starts_with('#') || Text::trim(line).empty()) continue;
            if (line[0] == ' ' || line[0] == '\t')
                (lines_.empty() ? error(number, "a picture stands below its name")
                                : lines_.back().picture.push_back({number, Text::trim(line)}));
            else if (size_t colon = line.find(':'); colon != line.npos)
                lines_.push_back(
                    {number, Text::trim(line.substr(0, colon)), Text::trim(line.substr(colon + 1)), {}});
            else
                error(number, "wanted \"name: value\"");
        }
    }

    std::shared_ptr<InGameModel> read() {
        level_->name = word("name");
        level_->attempts = number("attempts", 1);
        level_->goldMultiplier = number("gold", 1);
        level_->sectorTransitionThreshold = number("threshold", 0);
        level_->disableFlyThroughHoles = word("throughHoles") == "no";
        level_->limitTargetGeneration = word("limitGoals") == "yes";
        readLegend();
        readBoard();
        readColours();
        joinParts();
        readSurprise();
        readBears();
        if (int steps = number("tnt", 0))
            for (auto& model : level_->blockBank)
                if (auto tnt = std::dynamic_pointer_cast<TntBlockModel>(model)) tnt->stepCount = steps;
        readResources();
        readGoals();
        readPlaces();
        placeGenerators();
        for (auto& line : lines_)
            if (!used_.contains(line.name)) error(line.number, "a level has no " + line.name);
        return errors_.empty() ? level_ : nullptr;
    }

private:
    struct Picture {
        int number;
        std::string text;
    };
    struct Line {
        int number;
        std::string name, value;
        std::vector<Picture> picture;
    };

    void error(int line, const std::string& text) { errors_.push_back({line, text}); }

    std::vector<const Line*> all(const std::string& name) {
        used_.insert(name);
        std::vector<const Line*> found;
        for (auto& line : lines_)
            if (line.name == name) found.push_back(&line);
        return found;
    }
    const Line* one(const std::string& name) {
        auto found = all(name);
        if (found.size() > 1) error(found[1]->number, name + " stands here twice");
        return found.empty() ? nullptr : found[0];
    }
    std::string word(const std::string& name) {
        auto* line = one(name);
        return line ? line->value : "";
    }
    int number(const std::string& name, int fallback) {
        auto* line = one(name);
        if (!line) return fallback;
        auto value = Text::parse<int>(line->value);
        if (!value) error(line->number, name + " is a whole number");
        return value.value_or(fallback);
    }
    static std::vector<std::string> pieces(const std::string& text, const char* separator) {
        std::vector<std::string> list;
        for (const std::string& piece : Text::split(text, separator))
            if (std::string trimmed = Text::trim(piece); !trimmed.empty()) list.push_back(trimmed);
        return list;
    }

    // The id of the element with this view in the level's bank, which gets it at its first use. 0: there is none.
    template<class T> int idOf(const std::string& view, std::vector<std::shared_ptr<T>>& bank, int line) {
        for (auto& model : bank)
            if (model->view == view) return model->id;
        auto model = std::dynamic_pointer_cast<T>(InGameModelsCollection::instance().getModel(view));
        if (!model) {
            error(line, "there is no element " + view);
            return 0;
        }
        model->id = firstId + int(bank.size());
        bank.push_back(model);
        return model->id;
    }

    void readLegend() {
        for (auto* line : all("legend"))
            for (const std::string& entry : pieces(line->value, ",")) {
                auto sides = pieces(entry, "=");
                if (sides.size() != 2 || sides[0].size() != 1)
                    error(line->number, "wanted \"s = view + view\"");
                else
                    legend_[sides[0][0]] = pieces(sides[1], "+");
            }
    }

    const Stack* find(char sign, const std::map<char, Stack>& signs, int line) {
        if (auto own = legend_.find(sign); own != legend_.end()) return &own->second;
        if (auto known = signs.find(sign); known != signs.end()) return &known->second;
        error(line, std::string("nothing is drawn as ") + sign);
        return nullptr;
    }

    void readBoard() {
        auto *board = one("board"), *ground = one("ground");
        if (!board || board->picture.empty()) return error(0, "a level has a board");
        level_->gridHeight = int(board->picture.size());
        int row = level_->gridHeight;
        for (auto& [number, text] : board->picture) {
            --row;
            auto signs = pieces(text, " ");
            level_->gridWidth = std::max(level_->gridWidth, int(signs.size()));
            for (int column = 0; column < int(signs.size()); ++column) {
                if (signs[column] == "-") continue;
                auto position = std::make_shared<CellPositionModel>();
                position->id = int(level_->cellPositionModels.size());
                position->column = column;
                position->row = row;
                position->sectorIDs = {1};
                position->cellStack = {idOf("simple cell", level_->cellBank, number)};
                if (auto* stack = find(signs[column][0], boardSigns, number))
                    for (auto view = stack->rbegin(); view != stack->rend();
                         ++view) // the last one lies on top
                        position->blockStack.push_back(idOf(*view, level_->blockBank, number));
                level_->cellPositionModels.push_back(position);
            }
        }
        row = level_->gridHeight;
        if (ground)
            for (auto& [number, text] : ground->picture) {
                --row;
                auto signs = pieces(text, " ");
                for (int column = 0; column < int(signs.size()); ++column) {
                    if (signs[column] == "-") continue;
                    auto* stack = find(signs[column][0], groundSigns, number);
                    auto position = level_->getCellPositionByCoordinates(column, row);
                    if (stack && !stack->empty() && !position)
                        error(number, "the ground lies outside of the board");
                    if (!stack || !position) continue;
                    for (auto view = stack->rbegin(); view != stack->rend(); ++view)
                        position->cellStack.insert(position->cellStack.begin(),
                                                   idOf(*view, level_->cellBank, number));
                }
            }
    }

    // Large blocks stand in the upper left of four positions; their parts lie on top there and in the other three.
    void joinParts() {
        for (auto& position : level_->cellPositionModels)
            for (int& id : position->blockStack) {
                auto model = std::dynamic_pointer_cast<CompositionBlockModel>(
                    InGameModel::byId(level_->blockBank, id));
                if (!model) continue;
                if (!model->triggerBlocks.empty()) { // each has its own places
                    model = std::static_pointer_cast<CompositionBlockModel>(model->clone());
                    model->triggerBlocks.clear();
                    id = model->id = firstId + int(level_->blockBank.size());
                    level_->blockBank.push_back(model);
                }
                int left = position->column, top = position->row;
                model->triggerBlocksColumns = {left, left + 1, left, left + 1};
                model->triggerBlocksRows = {top, top, top - 1, top - 1};
                for (size_t i = 0; i < 4; ++i) {
                    auto part = level_->getCellPositionByCoordinates(model->triggerBlocksColumns[i],
                                                                     model->triggerBlocksRows[i]);
                    if (!part || part->blockStack.empty())
                        return error(0, "a part of " + model->view + " is missing");
                    model->triggerBlocks.push_back(part->blockStack.back());
                }
            }
    }

    // "1-3 fireworkBlockView bigBombBlockView": how many come out, each one of these.
    void readSurprise() {
        auto* line = one("surprise");
        if (!line) return;
        auto words = pieces(line->value, " ");
        auto ends = Text::split(words.empty() ? "" : words[0], "-");
        auto from = Text::parse<int>(ends.front()), to = Text::parse<int>(ends.back());
        if (!from || !to || *from < 1 || *to < *from || words.size() < 2)
            return error(line->number, "wanted \"1-3 view view\"");
        int id = idOf("surpriseBlockView", level_->blockBank, line->number);
        auto surprise =
            std::dynamic_pointer_cast<SupriseBlockModel>(InGameModel::byId(level_->blockBank, id));
        surprise->countProbabilities.assign(size_t(*to), 0);
        for (int count = *from; count <= *to; ++count)
            surprise->countProbabilities[size_t(count - 1)] = 1.f / float(*to - *from + 1);
        for (size_t i = 1; i < words.size(); ++i) {
            surprise->spawningBlocks.push_back(idOf(words[i], level_->blockBank, line->number));
            surprise->spawnProbabilities.push_back(1.f / float(words.size() - 1));
        }
    }

    // "3 1x2, 1 2x4": so many of that size, anywhere below layers that can be hit.
    void readBears() {
        auto* line = one("bears");
        for (const std::string& entry : pieces(line ? line->value : "", ",")) {
            auto words = pieces(Text::replace(entry, "x", " "), " ");
            std::array<int, 3> numbers{}; // how many, width, height
            for (size_t i = 0; i < 3; ++i) numbers[i] = i < words.size() ? number(words[i]) : 0;
            std::shared_ptr<BearCellModel> bear;
            for (auto& model : InGameModelsCollection::instance().getModelsByView("bear_cell"))
                if (auto one = std::dynamic_pointer_cast<BearCellModel>(model);
                    one->width == numbers[1] && one->height == numbers[2])
                    bear = one;
            if (!bear || numbers[0] < 1) {
                error(line->number, "wanted \"3 1x2\"");
                continue;
            }
            BearCellAreaModel area;
            area.bearWidth = bear->width, area.bearHeight = bear->height;
            for (auto& position : level_->cellPositionModels)
                if (std::ranges::any_of(position->cellStack, [&](int id) {
                        return InGameModel::byId(level_->cellBank, id)->lifeCount > 0;
                    }))
                    area.allowedCols.push_back(position->column), area.allowedRows.push_back(position->row);
            int id = addCell(bear);
            for (int i = 0; i < numbers[0]; ++i) {
                size_t place = level_->bearAreas.size(); // each has one of its own in the level
                if (place >= area.allowedCols.size())
                    return error(line->number, "there is no room for the bears");
                area.bearCol = area.allowedCols[place], area.bearRow = area.allowedRows[place];
                at({area.bearCol, area.bearRow}).cellStack.push_back(id);
                level_->bearAreas.push_back(area);
            }
        }
    }
    static int number(const std::string& text) { return Text::parse<int>(text).value_or(0); }

    // One rule for each colour, which all generators share.
    void readColours() {
        auto* line = one("colours");
        if (!line) return error(0, "a level has colours");
        for (const std::string& piece : pieces(line->value, " ")) {
            if (auto weight = Text::parse<float>(piece); weight && !rules_.empty()) {
                level_->generationRulesModels.back()->chance = *weight;
                continue;
            }
            auto rule = std::make_shared<GenerationRulesModel>();
            rule->id = firstId + int(rules_.size());
            rule->chance = 1;
            rule->stopGenerationCondition = -1;
            std::string view = piece == "orange" ? "cyanBlock" : piece + "Block";
            rule->blocks = {idOf(view, level_->blockBank, line->number)};
            rules_.push_back(rule->id);
            level_->generationRulesModels.push_back(rule);
        }
        float sum = 0;
        for (auto& rule : level_->generationRulesModels) sum += rule->chance;
        for (auto& rule : level_->generationRulesModels) rule->chance /= sum;
    }

    template<class T> void addResource(const char* type, int T::*field, int amount) {
        auto resource = std::make_shared<T>();
        resource->id = int(level_->gameResourceModels.size()) + 1;
        resource->type = type;
        (*resource).*field = amount;
        level_->gameResourceModels.push_back(resource);
    }
    void readResources() {
        int moves = number("moves", 0), seconds = number("seconds", 0);
        if (moves > 0) addResource("inGameResourceStepType", &StepsInGameResourceModel::stepCount, moves);
        if (seconds > 0) addResource("inGameResourceTime", &TimesInGameResourceModel::times, seconds);
        if (moves <= 0 && seconds <= 0) error(0, "a level has moves or seconds");
    }

    // "redBlock 20", "redBlock|blueBlock 20" for either, "cell bv_ice1 8" to clear, "make carpetCellView 40" to cover.
    void readGoals() {
        auto* line = one("goals");
        if (!line) return error(0, "a level has goals");
        for (const std::string& goal : pieces(line->value, ",")) {
            auto words = pieces(goal, " ");
            bool isCell = words[0] == "cell", makes = words[0] == "make";
            if (isCell || makes) words.erase(words.begin());
            auto count = words.size() == 2 ? Text::parse<int>(words[1]) : std::nullopt;
            if (!count || *count < 1) {
                error(line->number, "wanted \"view count\", got \"" + goal + '"');
                continue;
            }
            std::vector<int> targets;
            for (const std::string& view : pieces(words[0], "|"))
                targets.push_back(isCell || makes ? idOf(view, level_->cellBank, line->number)
                                                  : idOf(view, level_->blockBank, line->number));
            if (makes)
                addGoal<MakeCellWinConditionModel>("make some cell", &CellWinConditionModel::targetCell,
                                                   &CellWinConditionModel::targetCells,
                                                   &CellWinConditionModel::targetCellCount, targets, *count);
            else if (isCell)
                addGoal<CellWinConditionModel>("get some cell", &CellWinConditionModel::targetCell,
                                               &CellWinConditionModel::targetCells,
                                               &CellWinConditionModel::targetCellCount, targets, *count);
            else
                addGoal<BlockWinConditionModel>("get some block", &BlockWinConditionModel::targetBlock,
                                                &BlockWinConditionModel::targetBlocks,
                                                &BlockWinConditionModel::targetBlockCount, targets, *count);
        }
    }
    template<class T, class C> void addGoal(const char* type, int C::*first, std::vector<int> C::*list,
                                            int C::*amount, const std::vector<int>& targets, int count) {
        auto goal = std::make_shared<T>();
        goal->id = int(level_->winConditionModels.size()) + 1;
        goal->type = type;
        goal->required = true;
        (*goal).*first = targets.front();
        (*goal).*list = targets;
        (*goal).*amount = count;
        level_->winConditionModels.push_back(goal);
    }

    // "3,4" or "1-5,2-7": all positions of the rectangle.
    std::vector<IntVector2> places(const std::string& text, int line) {
        auto sides = Text::split(text, ",");
        std::array<int, 4> range{};
        bool isGood = sides.size() == 2;
        for (int i = 0; i < 2 && isGood; ++i) {
            auto ends = Text::split(sides[i], "-");
            auto from = Text::parse<int>(ends.front()), to = Text::parse<int>(ends.back());
            isGood = from && to && *from >= 1 && *to <= 100;
            if (isGood) range[i * 2] = *from - 1, range[i * 2 + 1] = *to - 1;
        }
        std::vector<IntVector2> found;
        for (int column = range[0]; isGood && column <= range[1]; ++column)
            for (int row = range[2]; row <= range[3]; ++row)
                if (level_->getCellPositionByCoordinates(column, row)) found.push_back({column, row});
        if (found.empty()) error(line, "no position of the board: " + text);
        return found;
    }
    CellPositionModel& at(IntVector2 place) {
        return *level_->getCellPositionByCoordinates(place.x, place.y);
    }

    template<class T> int addCell(std::shared_ptr<T> cell) {
        cell->id = firstId + int(level_->cellBank.size());
        level_->cellBank.push_back(cell);
        return cell->id;
    }
    template<class T> std::shared_ptr<T> cellOf(const char* view) {
        return std::dynamic_pointer_cast<T>(InGameModelsCollection::instance().getModel(view));
    }

    void readPlaces() {
        for (auto* line : all("teleport")) {
            auto ends = pieces(line->value, ">");
            if (ends.size() != 2) {
                error(line->number, "wanted \"3,2 > 5,9\"");
                continue;
            }
            auto from = places(ends[0], line->number), to = places(ends[1], line->number);
            if (from.empty() || to.empty()) continue;
            auto entrance = cellOf<TeleportInCellModel>("teleport_in");
            entrance->teleportOutColumn = to[0].x;
            entrance->teleportOutRow = to[0].y;
            at(from[0]).cellStack.push_back(addCell(entrance));
            at(to[0]).cellStack.push_back(idOf("teleport_out", level_->cellBank, line->number));
        }
        eachWithWord("wall", [&](IntVector2 place, const std::string& side, int line) {
            int bit = find(side, {"up", "right", "down", "left"}, line);
            auto wall = cellOf<WallCellModel>("wall_cell");
            wall->shuffleLockBit = 1 << bit;
            at(place).cellStack.push_back(addCell(wall));
        });
        eachWithWord("gravity", [&](IntVector2 place, const std::string& side, int line) {
            at(place).gravityDir = GravityDir(find(side, {"down", "left", "up", "right"}, line));
            level_->windAnimation = 1; // shows it
        });
        eachWithWord("sectors", [&](IntVector2 place, const std::string& id, int line) {
            auto number = Text::parse<int>(id);
            if (!number) error(line, "a sector has a number");
            at(place).sectorIDs = {number.value_or(1)};
        });
        for (auto* line : all("spawn"))
            for (const std::string& text : pieces(line->value, " "))
                for (IntVector2 place : places(text, line->number))
                    level_->spawnCellPositions.push_back({place.x, place.y});
        for (auto* line : all("noShuffle"))
            for (const std::string& text : pieces(line->value, " "))
                for (IntVector2 place : places(text, line->number))
                    level_->reshuffleIgnoredPositions.push_back(place);
        for (auto* line : all("queue")) readQueue(*line);
        for (auto* line : all("hint")) readHint(*line);
    }

    int find(const std::string& word, std::initializer_list<const char*> words, int line) {
        auto found = std::ranges::find(words, word);
        if (found != words.end()) return int(found - words.begin());
        error(line, "what is " + word + '?');
        return 0;
    }

    // "3,4 up, 1-3,2 left"
    template<class Take> void eachWithWord(const char* name, const Take& take) {
        for (auto* line : all(name)) {
            auto words = pieces(Text::replace(line->value, ", ", " "), " ");
            for (size_t i = 0; i + 1 < words.size(); i += 2)
                for (IntVector2 place : places(words[i], line->number))
                    take(place, words[i + 1], line->number);
            if (words.size() % 2) error(line->number, "wanted places, each with a word");
        }
    }

    void readQueue(const Line& line) {
        auto words = pieces(line.value, " ");
        auto at = words.empty() ? std::vector<IntVector2>() : places(words[0], line.number);
        if (at.empty()) return;
        GenerationQueueSettingsModel queue{{}, at[0].x, at[0].y, 1, true};
        for (size_t i = 1; i < words.size(); ++i) {
            if (words[i][0] == 'x' && Text::parse<int>(words[i].substr(1)))
                queue.repeat = *Text::parse<int>(words[i].substr(1));
            else if (idOf(words[i], level_->blockBank, line.number))
                queue.views.push_back(words[i]);
        }
        level_->queues.setGenerationQueueSettings(queue);
    }

    // "0 "Key" 3,3 4,3 | 5,3": after how many moves, what it says, which blocks to swap, which cells it shows beside them.
    void readHint(const Line& line) {
        auto parts = Text::split(line.value, "\"");
        auto step = parts.size() == 3 ? Text::parse<int>(Text::trim(parts[0])) : std::nullopt;
        if (!step) return error(line.number, "wanted: 0 \"Key\" 3,3 4,3 | 5,3");
        InGameHintNewModel hint;
        hint.moves = *step;
        hint.message = parts[1];
        bool isSwapped = true;
        for (const std::string& text : pieces(Text::replace(parts[2], "|", " | "), " ")) {
            if (text == "|") {
                isSwapped = false;
                continue;
            }
            for (IntVector2 place : places(text, line.number)) {
                hint.visibleCellPos.push_back(place);
                if (isSwapped) hint.unlockedCellPos.push_back(place);
            }
        }
        level_->newHints.push_back(hint);
    }

    void placeGenerators() {
        auto generator = cellOf<BlockGeneratorCellModel>("blockGeneratorCell");
        generator->generationRules = rules_;
        int id = addCell(generator);
        std::vector<IntVector2> tops;
        for (auto* line : all("generators"))
            for (const std::string& text : pieces(line->value, " "))
                for (IntVector2 place : places(text, line->number)) tops.push_back(place);
        if (tops.empty())
            for (int column = 0; column < level_->gridWidth; ++column)
                for (int row = level_->gridHeight - 1; row >= 0; --row)
                    if (level_->getCellPositionByCoordinates(column, row)) {
                        tops.push_back({column, row});
                        break;
                    }
        for (IntVector2 place : tops) at(place).cellStack.push_back(id);
    }

    std::vector<LevelText::Problem>& errors_;
    std::vector<Line> lines_;
    std::set<std::string> used_;
    std::map<char, Stack> legend_;
    std::vector<int> rules_; // ids
    std::shared_ptr<InGameModel> level_ = std::make_shared<InGameModel>();
};

}

std::shared_ptr<InGameModel> LevelText::read(std::string_view text, std::vector<Problem>& errors) {
    return Reader(text, errors).read();
}

}
