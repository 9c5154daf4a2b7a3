/*
 * Translates between places in a text, counted from 1, and positions of the level, counted from 0.
 * Reading parses a rectangle with cornersOf and keeps what the level really has, so its positions
 * must exist before; faults are reported through the shared lines and give an empty result.
 * Writing goes the other way and covers a set of places with rectangles.
 */
#include "models/ingame/LevelPlaces.h"

namespace game {

std::optional<std::pair<IntVector2, IntVector2>> LevelPlaces::cornersOf(const std::string& text) {
    auto sides = Text::split(text, ",");
    if (sides.size() != 2) return std::nullopt;
    // Left, bottom, right, top: "1-5,2-7" becomes 0, 1, 4, 6. A single number is both the front
    // and the back of its split.
    std::array<int, 4> range{};
    for (size_t i = 0; i < 2; ++i) {
        auto ends = Text::split(sides[i], "-");
        auto from = Text::parse<int>(ends.front()), to = Text::parse<int>(ends.back());
        if (!from || !to || *from < 1 || *to > 100) return std::nullopt;
        range[i] = *from - 1, range[i + 2] = *to - 1;
    }
    return std::pair(IntVector2{range[0], range[1]}, IntVector2{range[2], range[3]});
}

// Holes in the rectangle are skipped silently; it is an error only if nothing is left. Text that
// cannot be parsed and a reversed range like "5-1,2" end there as well.
std::vector<IntVector2> LevelPlaces::read(const std::string& text, int line) {
    std::vector<IntVector2> found;
    if (auto corners = cornersOf(text))
        for (int column = corners->first.x; column <= corners->second.x; ++column)
            for (int row = corners->first.y; row <= corners->second.y; ++row)
                if (level_.getCellPositionByCoordinates(column, row)) found.push_back({column, row});
    if (found.empty()) lines_.error(line, "no position of the board: " + text);
    return found;
}

// The first sector is the one with the lowest number. The places must be positions of the level,
// as read() gives them, because they are looked up without a check.
std::vector<IntVector2> LevelPlaces::inFirstSector(std::vector<IntVector2> places, int line) {
    if (places.empty()) return places;
    auto sectorOf = [](const auto& position) { return position->sectorIDs[0]; };
    int first = sectorOf(*std::ranges::min_element(level_.cellPositionModels, {}, sectorOf));
    IntVector2 corner{level_.gridWidth, level_.gridHeight};
    // The lowest column and row are taken separately, so the corner itself need not be a position.
    // With the corner at 2,1 the place 4,3 becomes 2,2.
    for (auto& position : level_.cellPositionModels)
        if (sectorOf(position) == first)
            corner = {std::min(corner.x, position->column), std::min(corner.y, position->row)};
    for (IntVector2& place : places) {
        if (sectorOf(level_.getCellPositionByCoordinates(place.x, place.y)) != first)
            return lines_.error(line, "this is for the first sector only"), std::vector<IntVector2>();
        place = place - corner;
    }
    return places;
}

// Takes the first remaining place, grows a rectangle from it, erases that and repeats. At least
// the first place goes in each round, so the loop ends.
std::string LevelPlaces::say(std::set<IntVector2> places) {
    auto range = [](int from, int to) {
        return std::to_string(from + 1) + (to > from ? "-" + std::to_string(to + 1) : "");
    };
    std::vector<std::string> words;
    while (!places.empty()) {
        IntVector2 from = *places.begin(), best = from;
        auto isWhole = [&](IntVector2 to) {
            for (int x = from.x; x <= to.x; ++x)
                for (int y = from.y; y <= to.y; ++y)
                    if (!places.contains({x, y})) return false;
            return true;
        };
        auto area = [&](IntVector2 to) { return (to.x - from.x + 1) * (to.y - from.y + 1); };
        // Both ways of growing are tried and the larger area wins. An L of 1,1 2,1 1,2 1,3 gives 2
        // to the right but 3 upwards, so the words are "1,1-3 2,1".
        for (IntVector2 step : {IntVector2{1, 0}, IntVector2{0, 1}}) { // first to the right, or first up
            IntVector2 to = from, across{step.y, step.x};
            while (isWhole(to + step)) to = to + step;
            while (isWhole(to + across)) to = to + across;
            if (area(to) > area(best)) best = to;
        }
        for (int x = from.x; x <= best.x; ++x)
            for (int y = from.y; y <= best.y; ++y) places.erase({x, y});
        words.push_back(range(from.x, best.x) + "," + range(from.y, best.y));
    }
    return Text::join(words, " ");
}

// A word is repeated for each rectangle of its places, because eachWithWord reads pairs.
std::string LevelPlaces::sayEach(const std::map<std::string, std::set<IntVector2>>& places) {
    std::vector<std::string> entries;
    for (auto& [word, some] : places)
        for (const std::string& place : LevelLines::pieces(say(some), " "))
            entries.push_back(place + " " + word);
    return Text::join(entries, ", ");
}

std::vector<IntVector2> LevelPlaces::readWay(const std::vector<std::string>& corners, int line) {
    std::vector<IntVector2> way;
    for (const std::string& text : corners) {
        auto corner = read(text, line);
        if (corner.empty()) return {};
        if (way.empty()) way.push_back(corner[0]);
        IntVector2 left = corner[0] - way.back();
        // A straight way differs from the last place in one direction only. The first corner, and
        // a repeated one, leaves nothing to walk.
        if (left.x && left.y) {
            lines_.error(line, "the way has a gap before " + text);
            return {};
        }
        // The sign of the distance, so one of the two is 1 or -1 and the walk is sure to meet the
        // corner.
        IntVector2 step{(left.x > 0) - (left.x < 0), (left.y > 0) - (left.y < 0)};
        while (way.back() != corner[0]) {
            way.push_back(way.back() + step);
            if (level_.getCellPositionByCoordinates(way.back().x, way.back().y)) continue;
            lines_.error(line, "the way has a gap before " + text);
            return {};
        }
    }
    return way;
}

}
