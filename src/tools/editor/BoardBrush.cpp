/*
 * Turns a press, its moves and its release into edits of a level draft. The chosen ware and the
 * way decide when the draft changes: brush, fill and taking off work at once, while a rectangle or
 * a joined line waits for the release. from_ holds a value only while a stroke runs, so move and
 * end without a begin change nothing. Elements and plain marks pass through apply, which repeats
 * them for each mirror.
 */
#include "tools/editor/BoardBrush.h"

#include "models/elements/BlockKinds.h"
#include "models/ingame/LevelElements.h"

namespace game {

namespace {

// First words that make a ware a line's mark. Whatever is in neither set is taken for an element's
// name.
const std::set<std::string> marks{"wall",  "gravity", "sectors",   "net",   "tnt",        "queue", "event",
                                  "spawn", "noSpawn", "noShuffle", "crabs", "generators", "bears"},
    ways{"belt", "tunnel", "teleport", "hint"};

bool isLarge(const std::string& element) {
    auto large = std::dynamic_pointer_cast<CompositionBlockModel>(LevelElements::make(element));
    return large && !large->parts.empty();
}

}

// Splits at the first blank: "wall up" gives the kind "wall" and the word "up", "generators" a
// kind without a word, "bv_box2" neither.
void BoardBrush::choose(const std::string& ware) {
    ware_ = ware;
    size_t blank = ware.find(' ');
    std::string kind = ware.substr(0, blank);
    bool isLine = marks.contains(kind) || ways.contains(kind);
    kind_ = isLine ? kind : "";
    word_ = isLine && blank != ware.npos ? ware.substr(blank + 1) : "";
}

bool BoardBrush::isJoined() const { return ways.contains(kind_); }

// The unmirrored one comes first, which join relies on. Both switches together give four, as the
// opposite corner needs both turns.
std::vector<BoardBrush::Mirror> BoardBrush::mirrors() const {
    std::vector<Mirror> mirrors{{false, false}};
    if (mirrorsAcross) mirrors.push_back({true, false});
    if (mirrorsUp) mirrors.push_back({false, true});
    if (mirrorsAcross && mirrorsUp) mirrors.push_back({true, true});
    return mirrors;
}

// On a board 9 wide, column 2 goes to 9 - 1 - 2 = 6, and column 4 stays where it is.
IntVector2 BoardBrush::turned(const LevelDraft& draft, IntVector2 place, Mirror mirror) {
    if (mirror.isAcross) place.x = draft.size().x - 1 - place.x;
    if (mirror.isUp) place.y = draft.size().y - 1 - place.y;
    return place;
}

std::string BoardBrush::turned(const std::string& word, Mirror mirror) {
    if (mirror.isAcross && word == "left") return "right";
    if (mirror.isAcross && word == "right") return "left";
    if (mirror.isUp && word == "up") return "down";
    if (mirror.isUp && word == "down") return "up";
    return word;
}

std::vector<IntVector2> BoardBrush::mirrored(const LevelDraft& draft, IntVector2 place) const {
    std::vector<IntVector2> places;
    for (Mirror mirror : mirrors())
        if (IntVector2 one = turned(draft, place, mirror); !std::ranges::count(places, one))
            places.push_back(one);
    return places;
}

// Empty for strokes that act at once. The corners are sorted, so a drag from (5, 2) to (3, 4)
// gives (3, 2) and (5, 4).
std::optional<std::pair<IntVector2, IntVector2>> BoardBrush::area() const {
    if (!from_ || takesOff_ || isOnce() || (way != Way::Rectangle && !isJoined())) return {};
    return std::pair{IntVector2{std::min(from_->x, to_.x), std::min(from_->y, to_.y)},
                     IntVector2{std::max(from_->x, to_.x), std::max(from_->y, to_.y)}};
}

void BoardBrush::begin(LevelDraft& draft, IntVector2 place, bool takesOff) {
    from_ = to_ = place;
    takesOff_ = takesOff;
    if (way == Way::Pick && !takesOff) {
        picked_ = draft.pick(place);
        // An empty ware makes change put the picked layers. Resetting from_ below keeps the rest
        // of this press from drawing.
        choose("");
        way = Way::Brush;
        from_.reset();
        return;
    }
    draft.beginStroke();
    // A once-only kind goes to its own place with its word, unmirrored. If none of the branches
    // applies, area has a value and the draft waits for end.
    if (isOnce())
        takesOff ? draft.unmark(place, kind_, word_) : draft.mark(place, kind_, word_);
    else if (takesOff)
        takeOff(draft, place);
    else if (way == Way::Fill && !isJoined())
        fill(draft, place);
    else if (!area())
        apply(draft, place);
}

void BoardBrush::move(LevelDraft& draft, IntVector2 place) {
    // The exchange records the new place even when nothing is drawn, since area and join read to_.
    // A pointer that stays in its place changes nothing again.
    if (!from_ || std::exchange(to_, place) == place || isOnce()) return;
    if (takesOff_)
        takeOff(draft, place);
    else if (way == Way::Brush && !isJoined())
        apply(draft, place);
}

void BoardBrush::end(LevelDraft& draft) {
    if (auto area = this->area()) {
        if (isJoined())
            join(draft);
        else
            for (int x = area->first.x; x <= area->second.x; ++x)
                for (int y = area->first.y; y <= area->second.y; ++y) apply(draft, {x, y});
    }
    from_.reset();
}

void BoardBrush::apply(LevelDraft& draft, IntVector2 place) const {
    // A place on the mirror's axis is its own mirror and is changed once, unless there is a word:
    // there "wall left" must also give "wall right".
    std::set<IntVector2> done;
    for (Mirror mirror : mirrors())
        if (IntVector2 one = turned(draft, place, mirror); done.insert(one).second || !word_.empty())
            change(draft, one, mirror);
}

void BoardBrush::change(LevelDraft& draft, IntVector2 place, Mirror mirror) const {
    if (!kind_.empty()) {
        if (kind_ == "gravity" && word_ == "down") return draft.unmark(place, kind_); // as everywhere
        return draft.mark(place, kind_, turned(word_, mirror));
    }
    if (ware_.empty()) return draft.put(place, picked_);
    if (ware_ == "-") return draft.put(place, {});
    if (isLarge(ware_)) { // it lies to the right of its place, and below
        // The place is the upper left one of something two wide and high. On 9 columns, 3 and 4
        // mirror to 5 and 4, so it must start at 4, one left of 5.
        if (mirror.isAcross) --place.x;
        if (mirror.isUp) ++place.y;
    }
    draft.paint(place, ware_ == "." ? "" : ware_);
}

// With a line's brush its mark, else what lies on top.
void BoardBrush::takeOff(LevelDraft& draft, IntVector2 place) const {
    for (IntVector2 one : mirrored(draft, place))
        kind_.empty() ? draft.takeOff(one) : draft.unmark(one, kind_);
}

// All that hangs together and is alike.
void BoardBrush::fill(LevelDraft& draft, IntVector2 place) const {
    // The places are gathered before any is changed; otherwise the edits, mirrored ones too, would
    // alter what the search still compares. Entering a place in seen as it is pushed keeps it from
    // being queued twice.
    auto wanted = draft.pick(place);
    std::set<IntVector2> seen{place};
    for (std::vector<IntVector2> next{place}; !next.empty();) {
        IntVector2 one = next.back();
        next.pop_back();
        for (IntVector2 step : {IntVector2{1, 0}, IntVector2{-1, 0}, IntVector2{0, 1}, IntVector2{0, -1}}) {
            IntVector2 other = one + step, size = draft.size();
            bool isInside = other.x >= 0 && other.y >= 0 && other.x < size.x && other.y < size.y;
            if (isInside && !seen.contains(other) && draft.pick(other) == wanted) {
                seen.insert(other);
                next.push_back(other);
            }
        }
    }
    for (IntVector2 one : seen) apply(draft, one);
}

// A belt goes round the rectangle, a tunnel round one corner, a teleport straight to its end. A hint is about neighbours.
void BoardBrush::join(LevelDraft& draft) const {
    if (*from_ == to_) return;
    for (Mirror mirror : mirrors()) {
        IntVector2 from = turned(draft, *from_, mirror), to = turned(draft, to_, mirror);
        std::vector<IntVector2> places{from, to};
        if (kind_ == "belt") {
            if (from.x == to.x || from.y == to.y) return; // no way round
            // From (1, 1) to (4, 3) the corners are (1, 1), (4, 1), (4, 3), (1, 3).
            places = {{from.x, from.y}, {to.x, from.y}, {to.x, to.y}, {from.x, to.y}};
        }
        if (kind_ == "tunnel" && from.x != to.x && from.y != to.y) places = {from, {from.x, to.y}, to};
        if (kind_ == "hint") {
            // Only the direction counts: a step of (3, -1) becomes (1, 0), and a tie goes across.
            // The step can't be zero, as equal ends have returned above.
            IntVector2 step = to - from;
            bool isAcross = std::abs(step.x) >= std::abs(step.y);
            places[1] =
                from + (isAcross ? IntVector2{step.x > 0 ? 1 : -1, 0} : IntVector2{0, step.y > 0 ? 1 : -1});
        }
        draft.join(kind_, places);
        if (kind_ == "tunnel" || kind_ == "hint") return; // there is one at a time
    }
}

}
