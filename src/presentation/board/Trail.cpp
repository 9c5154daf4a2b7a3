/*
 * Records the node's world place in each late frame, drops places that are too old and rebuilds
 * the whole mesh from the rest. Width and colour follow the age of each point, so the ribbon thins
 * and fades even while the node stands still.
 */
#include "presentation/board/Trail.h"

#include "engine/base/Maths.h"
#include "engine/draw/Brush.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(Trail) {
    d.base<MeshRenderer>();
    d.field("lifeTime", &Trail::lifeTime);
    d.field("width", &Trail::width);
    d.field("colour", &Trail::colour);
    d.field("lastColour", &Trail::lastColour);
}

void Trail::onLateFrame() {
    // The new point goes in before the old ones are dropped: its age is zero, so the loop stops at
    // it and the list never runs empty.
    points_.push_front({Time::now(), node()->position().xy()});
    while (Time::now() - points_.back().timeCreated > double(lifeTime)) points_.pop_back();
    build();
}

void Trail::build() {
    mesh = {};
    for (size_t i = 0; i < points_.size(); ++i) {
        // The direction comes from the neighbours on both sides; at either end the point itself
        // stands in for the missing one.
        Vec2 way = points_[i ? i - 1 : 0].position - points_[std::min(i + 1, points_.size() - 1)].position;
        float share = float(Time::now() - points_[i].timeCreated) / lifeTime;
        // Points at the same place have no direction; the floor keeps the division below from
        // dividing by zero.
        float length = std::max(way.length(), 0.0001f);
        // Half the width to each side: at half its life, a ribbon 0.4 wide reaches 0.1 to either
        // side.
        Vec2 aside = Vec2(-way.y, way.x) * (width * (1 - share) / 2 / length);
        Colour tint{lerp(colour.r, lastColour.r, share), lerp(colour.g, lastColour.g, share),
                    lerp(colour.b, lastColour.b, share), lerp(colour.a, lastColour.a, share)};
        for (Vec2 corner : {points_[i].position + aside, points_[i].position - aside}) {
            mesh.corners.push_back(corner);
            mesh.colours.push_back(tint);
        }
        int last = int(mesh.corners.size()) - 1;
        // Two triangles join this pair of corners to the previous one, which is why the first
        // point adds none.
        if (i)
            mesh.triangles.insert(mesh.triangles.end(),
                                  {last - 3, last - 2, last - 1, last - 2, last, last - 1});
    }
}

// The mesh is of the world, as the node moves on.
Bounds Trail::bounds() const {
    Bounds bounds;
    for (Vec3 corner : mesh.corners) bounds.add(corner);
    return bounds;
}

void Trail::draw(Brush& brush) { brush.draw(nullptr, mesh, Affine(), Colour()); }

}
