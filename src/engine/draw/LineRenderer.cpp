/*
 * Draws a line through its points as a flat strip of triangles with soft edges, and tells the
 * bounds of that line. draw() first drops repeated points, then sets four corners across the line
 * at each point that is left and joins them to the four before.
 */
#include "engine/draw/LineRenderer.h"

#include "engine/draw/Brush.h"

namespace engine {

DESCRIBE(LineRenderer) {
    d.base<Renderer>().implements<Tinted>();
    d.field("points", &LineRenderer::points);
    d.field("width", &LineRenderer::width);
    d.field("closed", &LineRenderer::closed);
    d.field("colour", &LineRenderer::colour);
}

// Each point counts as a square as wide as the line, so that a level line has a height too.
Bounds LineRenderer::bounds() const {
    Bounds bounds;
    for (Vec3 point : points) {
        bounds.add(point - Vec3(width, width) / 2);
        bounds.add(point + Vec3(width, width) / 2);
    }
    return bounds;
}

namespace {

// Across the line at a point, so long that both edges run on in parallel around the corner.
Vec2 across(Vec2 before, Vec2 at, Vec2 after) {
    Vec2 in = (at - before).normalised(), out = (after - at).normalised();
    Vec2 along = (in + out).normalised(), normal(-along.y, along.x);
    // At a right angle the slope is about 0.71, which makes the result 1.41 long; the limit of 0.4
    // keeps it to 2.5 at most.
    float slope = std::max(std::abs(dot(normal, {-in.y, in.x})), 0.4f); // a sharp corner doesn't reach far
    return normal / slope;
}

}

void LineRenderer::draw(Brush& brush) {
    std::vector<Vec3> path;
    for (Vec3 point : points)
        if (path.empty() || !(path.back().xy() == point.xy())) path.push_back(point);
    bool isLoop = closed && path.size() > 2;
    // The loop closes by itself, so a last point equal to the first would only add a piece without
    // length.
    if (isLoop && path.front().xy() == path.back().xy()) path.pop_back();
    if (path.size() < 2) return;

    // Four rows of corners: the outer ones are invisible, half a pixel beyond the edge, and so make it smooth.
    Ref<Material> material = sharedMaterial();
    brush.use(material);
    float soft = 0.5f / std::max(brush.pixelsPerUnit(Affine()), 1e-6f), half = width / 2;
    // At 100 pixels per unit a width of 0.1 gives rows at -0.055, -0.045, 0.045 and 0.055. In a
    // line thinner than a pixel the inner rows meet at 0 instead of crossing.
    const float rows[] = {-half - soft, std::min(-half + soft, 0.f), std::max(half - soft, 0.f), half + soft};
    // A loop comes back to its first point in an extra step, since there the texture has to end at
    // 1 and not at 0.
    int count = int(path.size()), steps = isLoop ? count + 1 : count;
    Mesh mesh;
    for (int step = 0; step < steps; step++) {
        int i = step % count;
        Vec2 at = path[i].xy();
        Vec2 before = i > 0 || isLoop ? path[(i + count - 1) % count].xy() : at;
        Vec2 after = i + 1 < count || isLoop ? path[(i + 1) % count].xy() : at;
        Vec2 side = across(before, at, after);
        for (int row = 0; row < 4; row++) {
            mesh.corners.push_back(path[i] + Vec3(side * rows[row]));
            mesh.colours.push_back(Colour(1, 1, 1, row == 0 || row == 3 ? 0 : 1));
            mesh.texturePoints.push_back({float(step) / float(steps - 1), float(row) / 3});
        }
        for (int row = 0; row < 3 && step > 0; row++) {
            int corner = 4 * step + row;
            // Two triangles for each strip between rows; the corners of the step before are four
            // lower. For step 1 and row 0 they are 0, 4, 5 and 0, 5, 1.
            for (int other : {corner - 4, corner, corner + 1, corner - 4, corner + 1, corner - 3})
                mesh.triangles.push_back(other);
        }
    }
    brush.draw(material ? material->texture.get() : nullptr, mesh, Affine(), colour);
}

}
