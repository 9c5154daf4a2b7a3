#include "lobby/objects/IsoSpots.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Maths.h"
#include "lobby/fog/FogOfWarManager.h"
#include "lobby/objects/IsoFieldController.h"
#include "lobby/objects/SeenTiles.h"

namespace game {

DESCRIBE(IsoSpots::Spot) {
    d.field("place", &IsoSpots::Spot::place);
    d.field("looks", &IsoSpots::Spot::looks);
    d.field("isBehind", &IsoSpots::Spot::isBehind);
    d.field("height", &IsoSpots::Spot::height);
}
DESCRIBE(IsoSpots) {
    d.base<Scriptlet>();
    d.field("stands", &IsoSpots::stands);
    d.field("seats", &IsoSpots::seats);
}

Vec2 IsoSpots::middleOf(const IsoFieldObject& object) {
    auto iso = object.isoObject();
    bool isThing = iso && object.occupyTiles(); // a person's place is the middle of their tile
    return object.isoPosition() + (isThing ? Vec2(iso->size.x - 1, iso->size.y - 1) * 0.5f : Vec2());
}

float IsoSpots::headingTo(Vec2 from, Vec2 to) {
    Vec2 way = to - from;
    return std::fmod(45 - toDegrees(std::atan2(way.y, way.x)) + 360, 360.f);
}

IsoActionSequence IsoSpots::Spot::way(const std::string& personName, const std::string& goalName,
                                      const std::string& gait) const {
    TileLight tile = FieldTiles::tileAt(place);
    return {.sequenceName = "walk to " + goalName,
            .performerName = personName,
            .actions = {{.actionType = IsoActionType::Move,
                         .x = tile.x,
                         .y = tile.y,
                         .direction = looks,
                         .trigger = gait}}};
}

std::optional<IsoSpots::Spot> IsoSpots::freeSpotAt(const IsoFieldObject& object, const IsoAlive& person) {
    auto& tiles = S::di<IsoFieldController>()->tiles();
    auto isFree = [&](TileLight tile) {
        return tiles.isFree(tile) && !person.isTakenByAnother(tile) &&
               !FogOfWarManager::hidesPersonOn({float(tile.x), float(tile.y)});
    };
    SeenTiles seen(person);
    auto isInLine = [&](const Spot& spot) { return person.isInLineAt(FieldTiles::tileAt(spot.place)); };
    auto iso = object.isoObject();
    // On a pier rather than before it, once it carries.
    auto detour = [&](const Spot& spot) {
        Vec2 inside = spot.place - object.isoPosition();
        return iso && inside.x >= 0 && inside.y >= 0 && inside.x < iso->size.x && inside.y < iso->size.y
                   ? 0
                   : 100;
    };
    auto nearest = [&](const std::vector<Spot>& spots) -> std::optional<Spot> {
        std::vector<Spot> free;
        for (Spot spot : spots) {
            spot.place = spot.place + object.isoPosition();
            if (isFree(FieldTiles::tileAt(spot.place))) free.push_back(spot);
        }
        if (free.empty()) return {};
        // Who stands right behind a thing seems to stand on it.
        auto isOnThing = [&](const Spot& spot) {
            TileLight before = FieldTiles::tileAt(spot.place - Vec2(1, 1));
            return tiles.has(before) && !tiles.isFree(before);
        };
        return *std::ranges::min_element(free, {}, [&](const Spot& spot) {
            return person.isoDistanceTo(spot.place) + float(detour(spot)) + (isOnThing(spot) ? 50 : 0) +
                   (isInLine(spot) ? 20 : 0);
        });
    };
    auto spots = object.node()->get<IsoSpots>();
    auto spot = nearest(spots ? spots->stands : std::vector<Spot>());
    bool isHidden = false;
    if (!spot && dynamic_cast<const IsoAlive*>(&object)) { // beside each other, as the viewer sees it
        spot = nearest({{{1, -1}, 270}, {{-1, 1}, 90}});
        isHidden = spot && seen.hiddenAt(spot->place) > 0.4f;
    }
    if (spot && !isHidden && !isInLine(*spot)) return spot;
    Vec2 middle = middleOf(object);
    auto beside = seen.nearest(middle);
    if (!beside) return spot;
    Vec2 place(float(beside->x), float(beside->y));
    return Spot{place, headingTo(place, middle)};
}

std::optional<IsoSpots::Spot> IsoSpots::freeSpotBeside(const IsoFieldObject& object, const IsoAlive& person,
                                                       const std::vector<Vec2>& promised) {
    constexpr int around = 2;          // tiles
    constexpr float halfPerson = 0.5f; // of a tile, as the viewer sees it
    constexpr float apart = 3;         // tiles
    auto iso = object.isoObject();
    if (!iso) return freeSpotAt(object, person);
    auto& tiles = S::di<IsoFieldController>()->tiles();
    Vec2 middle = middleOf(object);
    float halfThing = (iso->size.x + iso->size.y) / 2;
    TileLight first = FieldTiles::tileAt(object.isoPosition());
    SeenTiles seen(person, iso.get());
    std::vector<Vec2> others = promised;
    for (int x = first.x - 2 * around; x < first.x + int(iso->size.x) + 2 * around; x++)
        for (int y = first.y - 2 * around; y < first.y + int(iso->size.y) + 2 * around; y++)
            if (person.isTakenByAnother({x, y})) others.emplace_back(float(x), float(y));
    auto isTaken = [&](TileLight tile) {
        return std::ranges::any_of(others, [&](Vec2 place) { return FieldTiles::tileAt(place) == tile; });
    };
    std::optional<Vec2> best;
    float least = INFINITY;
    for (int x = first.x - around; x < first.x + int(iso->size.x) + around; x++)
        for (int y = first.y - around; y < first.y + int(iso->size.y) + around; y++) {
            if (!tiles.isFree({x, y}) || isTaken({x, y})) continue;
            Vec2 place{float(x), float(y)}, way = place - middle;
            if (FogOfWarManager::hidesPersonOn(place)) continue;
            bool isInside = x >= first.x && y >= first.y && float(x) < float(first.x) + iso->size.x &&
                            float(y) < float(first.y) + iso->size.y; // on a pier
            float hidden = isInside ? 0 : std::max(0.f, halfThing + halfPerson - std::abs(way.x - way.y));
            if (way.x + way.y > 0) hidden *= 5; // who is behind it isn't seen at all
            int neighbours = 0;                 // who would hide each other, more or less
            for (TileLight step : {TileLight{1, 1}, {-1, -1}})
                neighbours += 25 * isTaken({x + step.x, y + step.y});
            for (TileLight step : {TileLight{1, 0}, {0, 1}, {-1, 0}, {0, -1}})
                neighbours += 2 * isTaken({x + step.x, y + step.y});
            // Who works together stands around the thing, and looks at it rather than at each other. Close
            // together is still better than where nobody sees them.
            float crowded = 0;
            for (Vec2 other : others) crowded += std::max(0.f, apart - distance(place, other));
            float cost = crowded * 2 + hidden * 4 + seen.hiddenAt(place) * 100 + way.length() +
                         float(neighbours) * 2 + person.isoDistanceTo(place) * 0.1f;
            if (cost < least) best = place, least = cost;
        }
    if (!best) return freeSpotAt(object, person);
    return Spot{*best, headingTo(*best, middle)};
}

namespace {

bool isTaken(const IsoSpots::Spot& seat, const IsoAlive& person) {
    return std::ranges::any_of(S::di<IsoFieldController>()->isoAlives(), [&](const Ref<IsoAlive>& other) {
        return other && other != &person && other->seat() &&
               distance(other->seat()->place, seat.place) < 0.1f;
    });
}

}

std::optional<IsoSpots::Spot> IsoSpots::freeSeatAt(const IsoFieldObject& object, const IsoAlive& person) {
    auto spots = object.node()->get<IsoSpots>();
    for (Spot seat : spots ? spots->seats : std::vector<Spot>()) {
        seat.place = seat.place + object.isoPosition();
        if (!isTaken(seat, person)) return seat;
    }
    return {};
}

// Those of the thing at which the person stands come first, wherever they are.
std::optional<IsoSpots::Spot> IsoSpots::freeSeatNear(const IsoAlive& person, float farthest) {
    std::optional<Spot> best;
    float least = farthest;
    auto field = S::di<IsoFieldController>();
    for (auto& [name, object] : field->objects()) {
        auto thing = object.as<AbstractIsoStaticObject>();
        auto spots = thing ? thing->node()->get<IsoSpots>() : nullptr;
        if (!spots || thing->currentStateInd() < 1 || thing->isBuilding()) continue;
        bool isHere = std::ranges::any_of(spots->stands, [&](const Spot& spot) {
            return FieldTiles::tileAt(spot.place + thing->isoPosition()) == person.getTile();
        });
        for (Spot seat : spots->seats) {
            seat.place = seat.place + thing->isoPosition();
            float way = person.isoDistanceTo(seat.place) - (isHere ? 100 : 0);
            if (way > least || seat.height > 0 || isTaken(seat, person)) continue;
            best = seat;
            least = way;
        }
    }
    return best;
}

// In front of it; where a table or a fire is there, as near as can be: so that nobody climbs over that.
std::optional<IsoSpots::Spot> IsoSpots::beforeSeat(const Spot& seat, const IsoAlive& person) {
    auto& tiles = S::di<IsoFieldController>()->tiles();
    float angle = toRadians(45 - seat.looks);
    Vec2 middle = seat.place - Vec2(0.5f, 0.5f), front = middle + Vec2(std::cos(angle), std::sin(angle));
    auto isFree = [&](TileLight tile) { return tiles.isFree(tile) && !person.isTakenByAnother(tile); };
    auto tile = tiles.findNearest(front, isFree);
    if (!tile) return {};
    if (*tile != FieldTiles::tileAt(front)) {
        constexpr int around = 2;
        TileLight here = FieldTiles::tileAt(middle);
        float least = INFINITY;
        for (int x = here.x - around; x <= here.x + around; x++)
            for (int y = here.y - around; y <= here.y + around; y++) {
                float way = distance(middle, Vec2(float(x), float(y)));
                if (way < least && isFree({x, y})) tile = TileLight{x, y}, least = way;
            }
    }
    return Spot{{float(tile->x), float(tile->y)}, seat.looks};
}

}
