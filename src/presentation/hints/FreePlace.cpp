#include "presentation/hints/FreePlace.h"

namespace game {

namespace {

// Of two stretches: how far they overlap, or with a minus how far they lie apart.
float overlap(float from, float to, float otherFrom, float otherTo) {
    return std::min(to, otherTo) - std::max(from, otherFrom);
}

// All places of the middle along one side of the room.
std::vector<float> steps(float from, float to, float size) {
    constexpr float step = 16;
    float first = from + size / 2, last = to - size / 2;
    if (first >= last) return {(from + to) / 2};
    std::vector<float> places;
    for (float place = first; place < last; place += step) places.push_back(place);
    places.push_back(last);
    return places;
}

}

FreePlace FreePlace::find(const Rect& room, Vec2 size, const std::vector<Rect>& taken, const Rect& home) {
    constexpr float aside = 0.5f; // to stand straight above or below it is worth some way
    FreePlace best{{}, std::numeric_limits<float>::max(), 0};
    for (float y : steps(room.y, room.max().y, size.y))
        for (float x : steps(room.x, room.max().x, size.x)) {
            Rect sheet(Vec2(x, y) - size / 2, size);
            FreePlace place{{x, y}};
            for (auto& one : taken)
                if (sheet.overlaps(one))
                    place.covered += overlap(sheet.x, sheet.max().x, one.x, one.max().x) *
                                     overlap(sheet.y, sheet.max().y, one.y, one.max().y);
            float left = std::max(0.f, -overlap(sheet.x, sheet.max().x, home.x, home.max().x));
            float up = std::max(0.f, -overlap(sheet.y, sheet.max().y, home.y, home.max().y));
            place.way = left + up + aside * std::abs(home.centre().x - x);
            if (std::tie(place.covered, place.way) < std::tie(best.covered, best.way)) best = place;
        }
    return best;
}

}
