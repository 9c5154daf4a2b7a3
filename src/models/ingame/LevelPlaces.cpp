#include "models/ingame/LevelPlaces.h"

namespace game {

std::vector<IntVector2> LevelPlaces::read(const std::string& text, int line) {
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
            if (level_.getCellPositionByCoordinates(column, row)) found.push_back({column, row});
    if (found.empty()) lines_.error(line, "no position of the board: " + text);
    return found;
}

std::vector<IntVector2> LevelPlaces::inFirstSector(std::vector<IntVector2> places, int line) {
    auto sectorOf = [](const auto& position) { return position->sectorIDs[0]; };
    int first = sectorOf(*std::ranges::min_element(level_.cellPositionModels, {}, sectorOf));
    IntVector2 corner{level_.gridWidth, level_.gridHeight};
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

std::vector<IntVector2> LevelPlaces::readWay(const std::vector<std::string>& corners, int line) {
    std::vector<IntVector2> way;
    for (const std::string& text : corners) {
        auto corner = read(text, line);
        if (corner.empty()) return {};
        if (way.empty()) way.push_back(corner[0]);
        IntVector2 left = corner[0] - way.back();
        if (left.x && left.y) {
            lines_.error(line, "the way has a gap before " + text);
            return {};
        }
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
