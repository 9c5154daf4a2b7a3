/*
 * Edits a level as text: brush strokes rewrite lines and stacks of a page, and the board is read
 * anew from the result. Every write goes through change(), which drops the last reading, and
 * read() makes another when somebody asks. Undo and redo keep whole texts, so whoever paints or
 * marks has to call beginStroke() before. Marks come in two sorts: some kinds are taken apart into
 * places and written back as a whole, others are changed line by line.
 */
#include "tools/editor/LevelDraft.h"

#include "engine/base/Text.h"
#include "models/elements/BlockKinds.h"
#include "models/elements/InGameModelsCollection.h"
#include "models/ingame/LevelElements.h"
#include "models/ingame/LevelPlaces.h"

namespace game {

namespace {

constexpr auto onBoard = LevelPage::Picture::board, onGround = LevelPage::Picture::ground;

// Places of the first set carry a word, as a wall its side; those of the second stand alone.
// marks() and setMarks() work for these kinds; others, like queue and event, are edited as lines.
const std::set<std::string> kindsWithWords{"wall", "gravity", "sectors", "net", "tnt"},
    kindsWithout{"generators", "spawn", "noSpawn", "noShuffle", "crabs"};

// Seen from the top left corner: itself, right, below, below right, as y grows upwards.
// paintLarge() pairs them by index with the names of the corners, so both orders have to agree.
constexpr IntVector2 partPlaces[]{{0, 0}, {1, 0}, {0, -1}, {1, -1}};

// Without the separator it's the whole text: "from 3,4" and "3,4" both give "3,4" for "from ".
std::string last(const std::string& text, const std::string& separator) {
    size_t at = text.rfind(separator);
    return at == text.npos ? text : text.substr(at + separator.size());
}

// The usual fuse stands before the places: "12, 3,4 8".
std::string usualFuse(const std::vector<std::string>& lines) {
    // Places and words come in pairs, so an odd count means that a fuse stands in front: "12,",
    // "3,4" and "8" are three, and the answer is "12".
    auto words = LevelLines::pieces(lines.empty() ? "" : lines[0], " ");
    return words.size() % 2 ? Text::trim(words[0], ",") : "";
}

}

bool LevelDraft::isCover(const BlockModel& block) {
    constexpr int firstOfCovers = 6; // bits below it belong to the block itself
    auto simulated = InGameModelsCollection::instance().simulated(block);
    bool holdsOne = block.type == "jellyBlock" || block.view.starts_with("ruxa_prison");
    // Decides what paint() does: a cover is laid on top of the blocks of a place, anything else
    // replaces them. Jelly and prisons count by their names, the rest by what the simulation makes
    // of them.
    return holdsOne || (!simulated.block && (simulated.covers || simulated.livesFrom >= firstOfCovers));
}

LevelDraft::LevelDraft(const std::string& text) : page_(text) { take(text); }

void LevelDraft::take(const std::string& text) {
    change() = LevelPage(text);
    std::vector<Problem> errors;
    // Elements that the level defines itself are taken even from a text with mistakes. The
    // mistakes are dropped here, as read() collects them for errors().
    own_ = LevelText::readAnyway(text, errors).elements;
}

LevelPage& LevelDraft::change() {
    // Whoever writes to the page must come through here, or board() would go on showing the old
    // text. References got from errors() and warnings() end with it.
    read_.reset();
    return page_;
}

void LevelDraft::type(const std::string& text, bool goesOn) {
    if (text == this->text()) return;
    // Typing that goes on joins the stroke before, so one undo takes back all of it; with no
    // stroke yet there is nothing to join.
    if (!goesOn || before_.empty()) beginStroke();
    take(text);
}

// Has to be called before the change, as it keeps the text as it stands. What could be redone is
// lost. The same text isn't kept twice in a row, and beyond 1000 the oldest goes.
void LevelDraft::beginStroke() {
    constexpr size_t most = 1000;
    after_.clear();
    if (std::string now = text(); before_.empty() || before_.back() != now) before_.push_back(now);
    if (before_.size() > most) before_.erase(before_.begin());
}

bool LevelDraft::undo() {
    // With A and B kept and B on the page, B is dropped, as going back to it would show nothing
    // new, and A is taken. If nothing else is left, it's false and the page stays.
    std::string now = text();
    while (!before_.empty() && before_.back() == now) before_.pop_back(); // strokes that changed nothing
    if (before_.empty()) return false;
    after_.push_back(now);
    take(before_.back());
    before_.pop_back();
    return true;
}

bool LevelDraft::redo() {
    if (after_.empty()) return false;
    // Pushed directly, as beginStroke() would clear the strokes that can still be redone.
    before_.push_back(text());
    take(after_.back());
    after_.pop_back();
    return true;
}

const LevelDraft::Read& LevelDraft::read() const {
    if (read_) return *read_;
    read_.emplace();
    std::vector<Problem> again;
    read_->board = LevelText::readPlayable(text(), read_->errors, read_->warnings);
    // A level that can't be played still needs a board to be shown. The problems of this second
    // reading go to `again`, so errors() doesn't tell them twice.
    if (!read_->board) read_->board = LevelText::readAnyway(text(), again).level;
    return *read_;
}

std::shared_ptr<InGameModel> LevelDraft::board() const { return read().board; }
const std::vector<LevelDraft::Problem>& LevelDraft::errors() const { return read().errors; }
const std::vector<LevelDraft::Problem>& LevelDraft::warnings() const { return read().warnings; }

std::shared_ptr<GridObjectModel> LevelDraft::modelOf(const std::string& element) const {
    // The level's own elements win over general ones of the same name. Null when neither knows it,
    // which paint() turns into an Error.
    auto own = own_.find(element);
    return own != own_.end() ? own->second : LevelElements::make(element);
}

void LevelDraft::setSize(IntVector2 size) {
    using M = InGameModel;
    // Read before the change, since the loop below needs it to tell the new places.
    IntVector2 old = this->size();
    size = {std::clamp(size.x, M::gridWidthMin, M::gridWidthMax),
            std::clamp(size.y, M::gridHeightMin, M::gridHeightMax)};
    change().setSize(size);
    // From 9 to 10 columns just x = 9 is filled; places that were there keep their blocks.
    for (int x = 0; x < size.x; ++x)
        for (int y = 0; y < size.y; ++y)
            if (x >= old.x || y >= old.y) setBlocks({x, y}, {"randomBlock"});
    forgetGonePlaces();
}

// What the element is decides the layer: a cell replaces the ground, a large block takes four
// places, a cover goes on top, another block replaces the stack. The empty element clears the
// blocks and leaves the ground. Places outside the size are ignored.
void LevelDraft::paint(IntVector2 place, const std::string& element) {
    IntVector2 size = this->size();
    if (place.x < 0 || place.y < 0 || place.x >= size.x || place.y >= size.y) return;
    auto model = element.empty() ? nullptr : modelOf(element);
    if (!model && !element.empty()) throw Error("there is no element " + element);
    if (std::dynamic_pointer_cast<CellModel>(model)) {
        // Ground can't lie where there is no place, so a missing one is made with a random block.
        if (!has(place)) setBlocks(place, {"randomBlock"});
        return change().setStack(onGround, place, {element});
    }
    if (auto large = std::dynamic_pointer_cast<CompositionBlockModel>(model); large && !large->parts.empty())
        return paintLarge(place, element, large->parts);
    // A large block can't lose a single part, so it goes as a whole before something else is put
    // here.
    removeLarge(place);
    auto block = std::dynamic_pointer_cast<BlockModel>(model);
    if (!block) return setBlocks(place, {});
    if (!isCover(*block)) return setBlocks(place, {element});
    Stack blocks = page_.stack(onBoard, place);
    // The same cover isn't laid twice, and on an empty place it gets a random block to lie on.
    if (std::ranges::count(blocks, element)) return;
    if (blocks.empty()) blocks = {"randomBlock"};
    // One cover of a family is enough: a stronger chain takes the place of a weaker one.
    auto& registry = InGameModelsCollection::instance();
    std::erase_if(blocks, [&](auto& one) { return registry.countsAs(one) == registry.countsAs(element); });
    // The front of a stack is its top, where takeOff() starts too.
    blocks.insert(blocks.begin(), element);
    setBlocks(place, blocks);
}

void LevelDraft::setBlocks(IntVector2 place, const Stack& blocks) {
    change().setStack(onBoard, place, blocks);
}

void LevelDraft::paintLarge(IntVector2 place, const std::string& element, const std::string& parts) {
    // Parts are named in one of two ways. The first style whose top left part is a known element
    // is used for all four.
    static const std::vector<std::string> corners[]{{"TopLeft", "TopRight", "BottomLeft", "BottomRight"},
                                                    {"LeftTop", "RightTop", "LeftBottom", "RightBottom"}};
    // `place` is the top left corner, so a column to the right and a row below are needed: with a
    // width of 9, x = 8 is too far.
    if (place.x + 1 >= size().x || place.y < 1) return; // it has no room
    // Other large blocks that reach into one of the four places go first, or parts of them would
    // be left.
    for (IntVector2 part : partPlaces) removeLarge(place + part);
    for (auto& names : corners) {
        if (!LevelElements::make(parts + names[0])) continue;
        for (size_t i = 0; i < names.size(); ++i) {
            Stack blocks{parts + names[i]};
            // The element itself lies just in the corner, under its part; removeLarge() knows the
            // block by it.
            if (i == 0) blocks.push_back(element);
            setBlocks(place + partPlaces[i], blocks);
        }
        return;
    }
}

bool LevelDraft::removeLarge(IntVector2 place) {
    for (IntVector2 part : partPlaces) {
        // The place may be any of the four parts, so each possible corner is tried: for 5,4 these
        // are 5,4, then 4,4, 5,5 and 4,5.
        IntVector2 corner = place - part;
        for (const std::string& name : page_.stack(onBoard, corner)) {
            auto large = std::dynamic_pointer_cast<CompositionBlockModel>(modelOf(name));
            if (!large || large->parts.empty()) continue;
            // All four places get random blocks, not just the one that was hit.
            for (IntVector2 one : partPlaces)
                if (has(corner + one)) setBlocks(corner + one, {"randomBlock"});
            return true;
        }
    }
    return false;
}

// One layer a call: a large block as a whole, else the top block, else the top of the ground, and
// at last the place itself, with the marks on it.
void LevelDraft::takeOff(IntVector2 place) {
    if (!has(place) || removeLarge(place)) return;
    Stack blocks = page_.stack(onBoard, place), below = page_.stack(onGround, place);
    if (!blocks.empty()) {
        blocks.erase(blocks.begin());
        setBlocks(place, blocks);
    } else if (!below.empty()) {
        below.erase(below.begin());
        change().setStack(onGround, place, below);
    } else {
        change().remove(place);
        forgetGonePlaces();
    }
}

LevelDraft::Layers LevelDraft::pick(IntVector2 place) const {
    if (!has(place)) return {};
    return {true, page_.stack(onBoard, place), page_.stack(onGround, place)};
}

// Makes the place what pick() found elsewhere. Layers of a missing place remove this one, and its
// marks with it.
void LevelDraft::put(IntVector2 place, const Layers& layers) {
    removeLarge(place);
    if (!layers.isThere) {
        change().remove(place);
        return forgetGonePlaces();
    }
    setBlocks(place, layers.blocks);
    change().setStack(onGround, place, layers.ground);
}

// Words that are no places are passed over, and so are places that the board doesn't have.
// forgetGonePlaces() relies on that: reading marks and writing them back cleans them.
LevelDraft::Places LevelDraft::placesIn(const std::string& text) const {
    Places places;
    for (const std::string& word : LevelLines::pieces(text, " "))
        if (auto corners = LevelPlaces::cornersOf(word))
            for (int x = corners->first.x; x <= corners->second.x; ++x)
                for (int y = corners->first.y; y <= corners->second.y; ++y)
                    if (has({x, y})) places.insert({x, y});
    return places;
}

std::map<std::string, LevelDraft::Places> LevelDraft::marks(const std::string& kind) const {
    std::map<std::string, Places> marks;
    auto lines = page_.values(kind);
    for (const std::string& line : lines) {
        if (kindsWithout.contains(kind)) {
            // Settings may stand in front, as in "every 2, most 5, from 3,4"; places begin after
            // "from ".
            marks[""].merge(placesIn(last(line, "from ")));
            continue;
        }
        // Just a comma with a blank goes, so "3,4" stays whole. "12, 3,4 8, 5,6 9" becomes five
        // words; the odd count skips the fuse 12, and 3,4 gets 8 and 5,6 gets 9.
        auto words = LevelLines::pieces(Text::replace(line, ", ", " "), " ");
        for (size_t i = words.size() % 2; i + 1 < words.size(); i += 2)
            marks[words[i + 1]].merge(placesIn(words[i]));
    }
    // As these count as marks, the first one added or taken away writes all the others out as
    // well.
    if (kind == "generators" && lines.empty()) // then they stand on top of each column
        for (auto& position : board()->cellPositionModels)
            for (int id : position->cellStack)
                if (dynamic_cast<const BlockGeneratorCellModel*>(
                        InGameModel::byId(board()->cellBank, id).get()))
                    marks[""].insert({position->column, position->row});
    return marks;
}

// Replaces all lines of the kind by one, so `marks` has to hold everything that should stay.
void LevelDraft::setMarks(const std::string& kind, const std::map<std::string, Places>& marks) {
    auto old = page_.values(kind);
    std::string text;
    if (kindsWithWords.contains(kind))
        text = LevelPlaces::sayEach(marks);
    else if (auto places = marks.find(""); places != marks.end())
        text = LevelPlaces::say(places->second);
    // Keeps the settings of the old line up to "from "; a first line gets the usual ones. Without
    // places the line goes, settings included.
    if (kind == "crabs" && !text.empty())
        text = (old.empty() ? "every 2, most 5, " : old[0].substr(0, old[0].find("from "))) + "from " + text;
    // The fuse outlives its places: with none left the line is just "12".
    if (std::string fuse = kind == "tnt" ? usualFuse(old) : ""; !fuse.empty())
        text = fuse + (text.empty() ? "" : ", " + text);
    change().setValues(kind, text.empty() ? std::vector<std::string>() : std::vector{text});
}

std::map<IntVector2, std::string> LevelDraft::marked(const std::string& kind) const {
    std::map<IntVector2, std::string> marked;
    if (kindsWithWords.contains(kind) || kindsWithout.contains(kind)) {
        // One text for a place: where several walls stand, the last word in the order of the map
        // wins.
        for (auto& [word, places] : marks(kind))
            for (IntVector2 place : places) marked[place] = word;
        return marked;
    }
    for (const std::string& line : page_.values(kind)) {
        auto words = LevelLines::pieces(Text::replace(line, ">", " "), " ");
        // The first word of these lines is a number, which is shown at each of their places; other
        // kinds give an empty text.
        bool startsWithNumber = kind == "event" || kind == "hint";
        for (const std::string& word : words)
            for (IntVector2 place : placesIn(word)) marked[place] = startsWithNumber ? words[0] : "";
    }
    return marked;
}

// "5 1x2, 1 2x4"
void LevelDraft::countBears(const std::string& size, int more) {
    auto lines = page_.values("bears");
    auto entries = LevelLines::pieces(lines.empty() ? "" : lines[0], ",");
    // The blank in front keeps "1x2" from being found in "3 11x2".
    auto entry = std::ranges::find_if(entries, [&](auto& one) { return one.ends_with(" " + size); });
    if (entry == entries.end() && more > 0) entry = entries.insert(entry, "0 " + size);
    if (entry == entries.end()) return;
    // With "5 1x2, 1 2x4", one less of 2x4 makes 0, and the entry goes: "5 1x2" is left. A size
    // not there yet starts at 0 and becomes 1. Taking away one that isn't there does nothing.
    int count = Text::parse<int>(entry->substr(0, entry->find(' '))).value_or(0) + more;
    *entry = std::to_string(count) + " " + size;
    if (count < 1) entries.erase(entry);
    change().setValues("bears",
                       entries.empty() ? std::vector<std::string>() : std::vector{Text::join(entries, ", ")});
}

void LevelDraft::mark(IntVector2 place, const std::string& kind, const std::string& word) {
    if (!has(place)) return;
    if (kind == "bears") return countBears(word, 1);
    std::string at = LevelPlaces::say({place});
    auto lines = page_.values(kind);
    if (kind == "queue") {
        // A place has one queue, so its line is replaced. The blank keeps 3,4 from matching a line
        // for 3,40.
        auto line = std::ranges::find_if(lines, [&](auto& one) { return one.starts_with(at + " "); });
        (line == lines.end() ? lines.emplace_back() : *line) = at + " " + word;
        return change().setValues(kind, lines);
    }
    if (kind == "event") {
        // The last word is what comes, the rest is when: "12 bv_box2" splits into "bv_box2" and
        // "12".
        std::string what = last(word, " "), when = Text::trim(word.substr(0, word.size() - what.size()));
        // Things of the same time share a line: "12 bv_box2 3,4" goes on with "bv_box2 5,6". A
        // line with "12 or" has another time, though it starts with 12 too.
        for (std::string& line : lines)
            if (line.starts_with(when + " ") && !line.starts_with(when + " or ")) {
                line += " " + what + " " + at;
                return change().setValues(kind, lines);
            }
        lines.push_back(when + " " + what + " " + at);
        return change().setValues(kind, lines);
    }
    if (!kindsWithWords.contains(kind) && !kindsWithout.contains(kind))
        throw Error("no line marks places: " + kind);
    auto marks = this->marks(kind);
    // For other kinds a place has one word, so it leaves the old one before it gets the new.
    if (kind != "wall") // of which a place has up to four
        for (auto& [other, places] : marks) places.erase(place);
    marks[word].insert(place);
    setMarks(kind, marks);
}

void LevelDraft::unmark(IntVector2 place, const std::string& kind, const std::string& word) {
    if (kind == "bears") return countBears(word, -1);
    if (kindsWithWords.contains(kind) || kindsWithout.contains(kind)) {
        auto marks = this->marks(kind);
        size_t gone = 0;
        // The place goes whatever word it has: the inner `word` hides the parameter, which counts
        // for bears alone.
        for (auto& [word, places] : marks) gone += places.erase(place);
        // Without a mark here the lines stay just as they were written.
        if (gone) setMarks(kind, marks);
        return;
    }
    std::string at = LevelPlaces::say({place});
    std::vector<std::string> left;
    for (std::string line : page_.values(kind)) {
        if (kind == "event") {
            // Takes out the place with the thing in front of it: "12 bv_box2 3,4 bv_box2 5,6"
            // without 3,4 is "12 bv_box2 5,6". The index steps back, as the next pair has moved
            // up.
            auto words = LevelLines::pieces(line, " ");
            for (size_t i = 2; i < words.size(); ++i)
                if (words[i] == at)
                    words.erase(words.begin() + std::ptrdiff_t(i) - 1, words.begin() + std::ptrdiff_t(i) + 1),
                        --i;
            line = Text::join(words, " ");
            // With no place left the line goes. "12 or earlier" has three words and still names
            // none, hence the second check.
            if (words.size() < 3 || words.back() == "earlier") continue;
        } else if (kind == "queue" ? line.starts_with(at + " ") : goesThrough(kind, line, place)) {
            continue;
        }
        left.push_back(line);
    }
    change().setValues(kind, left);
}

// A teleport by one of its ends, a way by any of its places.
bool LevelDraft::goesThrough(const std::string& kind, const std::string& line, IntVector2 place) const {
    if (kind == "hint") return placesIn(line).contains(place);
    std::vector<IntVector2> corners;
    for (const std::string& word : LevelLines::pieces(Text::replace(line, ">", " "), " "))
        if (auto corner = LevelPlaces::cornersOf(word)) corners.push_back(corner->first);
    if (kind == "teleport") return std::ranges::count(corners, place) > 0;
    // A belt runs in a circle, so the way from its last corner back to the first counts as well.
    if (kind == "belt" && !corners.empty()) corners.push_back(corners[0]);
    // Two neighbouring corners span a stretch, whichever comes first: 3,5 and 3,1 contain 3,4.
    for (size_t i = 1; i < corners.size(); ++i) {
        auto [left, right] = std::minmax(corners[i - 1].x, corners[i].x);
        auto [low, high] = std::minmax(corners[i - 1].y, corners[i].y);
        if (left <= place.x && place.x <= right && low <= place.y && place.y <= high) return true;
    }
    return false;
}

void LevelDraft::join(const std::string& kind, const std::vector<IntVector2>& places) {
    std::vector<std::string> words;
    for (IntVector2 place : places) words.push_back(LevelPlaces::say({place}));
    auto lines = page_.values(kind);
    if (kind == "tunnel") lines.clear(); // there is one at most
    std::string way = Text::join(words, kind == "teleport" ? " > " : " ");
    // After so many moves, and a text that fits any swap.
    lines.push_back((kind == "hint" ? std::to_string(lines.size()) + " \"tr_hint1_1\" " : "") + way);
    change().setValues(kind, lines);
}

// A line that names a place where no position is left would be a mistake.
void LevelDraft::forgetGonePlaces() {
    auto isGone = [&](const std::string& word) {
        // A rectangle counts as gone when none of its places is left; words that are no places
        // don't count.
        return LevelPlaces::cornersOf(word) && placesIn(word).empty();
    };
    for (auto* kinds : {&kindsWithWords, &kindsWithout})
        for (const std::string& kind : *kinds)
            for (const std::string& line : page_.values(kind))
                if (std::ranges::any_of(LevelLines::pieces(Text::replace(line, ", ", " "), " "), isGone)) {
                    // Writing back what marks() finds drops the gone places from the whole kind,
                    // so one hit is enough.
                    setMarks(kind, marks(kind));
                    break;
                }
    // These are kept by lines, so unmark() takes out the entry, and for a teleport the whole line,
    // even when its other end is still there.
    for (const char* kind : {"queue", "event", "teleport"})
        for (const std::string& line : page_.values(kind))
            for (const std::string& word : LevelLines::pieces(line, " "))
                if (isGone(word)) unmark(LevelPlaces::cornersOf(word)->first, kind);
}

}
