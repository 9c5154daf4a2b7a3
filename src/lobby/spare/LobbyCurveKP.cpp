/*
 * Turns a chain of key points into a row of dots, and can insert a point into the chain.
 * buildCurve gathers the places from the last point back to the first, lets LobbyCurveSpline place
 * the dots, and makes a copy for each of them.
 */
#include "lobby/spare/LobbyCurveKP.h"

#include "engine/base/Maths.h"

namespace game {

DESCRIBE_ENUM(PlaneType, NONE, WATER, GROUND);

DESCRIBE(LobbyCurveKP) {
    d.base<Scriptlet>();
    d.field("prevPoint", &LobbyCurveKP::prevPoint);
    d.field("nextPoint", &LobbyCurveKP::nextPoint);
    d.field("originalChain", &LobbyCurveKP::originalChain);
    d.field("stillShowInPlayMode", &LobbyCurveKP::stillShowInPlayMode);
    d.field("planeChange", &LobbyCurveKP::planeChange);
}

std::vector<LobbyCurveKP::Dot> LobbyCurveKP::buildCurve() {
    // May be called on any point of the chain, since it looks for the end first.
    Ref<LobbyCurveKP> last = this;
    while (last->nextPoint) last = last->nextPoint;
    std::vector<LobbyCurveSpline::KeyPoint> places;
    for (auto point = last; point; point = point->prevPoint) {
        places.push_back({point->node()->get<IsoObject>()->position(), point->planeChange});
        // Done before the check for originalChain, so the points are hidden even when no dots are
        // made.
        point->node()->setActive(point->stillShowInPlayMode);
    }

    std::vector<Dot> dots;
    if (!last->originalChain) return dots;
    auto source = last->originalChain->node();
    LobbyCurveSpline curve(std::move(places));
    for (auto& [place, plane] : curve.allPoints()) {
        auto dot = instantiate(source, source->parent());
        dot->setActive(true);
        dots.push_back({dot->get<IsoObject>(), plane});
        dots.back().object->setPosition(place);
    }
    // A single dot has no direction and keeps its rotation; the check also keeps size() - 2 from
    // wrapping round.
    for (size_t i = 0; i < dots.size() && dots.size() > 1; i++) {
        // Of 5 dots, the one at index 4 takes the way from 3 to 4.
        size_t from = std::min(i, dots.size() - 2); // the last one looks where the one before it does
        Vec3 way = dots[from + 1].object->position() - dots[from].object->position();
        dots[i].object->node()->setLocalRotation(
            Quat::fromEuler({0, 0, toDegrees(std::atan2(way.y, way.x)) + 45}));
    }
    return dots;
}

Ref<LobbyCurveKP> LobbyCurveKP::createNewKeyPoint() {
    auto point = instantiate(node(), node()->parent())->get<LobbyCurveKP>();
    point->prevPoint = this;
    point->nextPoint = nextPoint;
    // The old neighbour must be linked back before nextPoint is overwritten, or it would be out of
    // reach.
    if (nextPoint) nextPoint->prevPoint = point;
    nextPoint = point;
    return point;
}

}
