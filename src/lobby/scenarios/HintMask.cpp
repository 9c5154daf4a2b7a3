#include "lobby/scenarios/HintMask.h"

#include "engine/draw/Brush.h"

namespace game {

DESCRIBE(HintMask) {
    d.base<Graphic>();
    d.field("holes", &HintMask::holes);
}

static constexpr float softness = 16; // around each hole

// Of its corners: a square becomes a circle.
static float radiusOf(const Rect& hole) {
    constexpr float usual = 60;
    float half = std::min(hole.width, hole.height) / 2;
    return hole.width == hole.height ? half : std::min(half, usual);
}

// How dark it is there, of 1.
static float darkness(const Rect& hole, Vec2 place) {
    float radius = radiusOf(hole);
    Vec2 from = place - hole.centre();
    Vec2 way(std::max(std::abs(from.x) - hole.width / 2 + radius, 0.f),
             std::max(std::abs(from.y) - hole.height / 2 + radius, 0.f));
    return std::clamp((way.length() - radius) / softness, 0.f, 1.f);
}

// A grid that is fine where the round ends of the holes are.
void HintMask::paint(Brush& brush, const Colour& shown) {
    constexpr int steps = 16;
    Rect all = rect();
    std::set<float> columns{all.x, all.max().x}, rows{all.y, all.max().y};
    for (auto& hole : holes)
        for (int i = 0; i <= steps; ++i) {
            float inwards = float(i) / steps * (softness + radiusOf(hole)) - softness;
            columns.insert({hole.x + inwards, hole.max().x - inwards});
            rows.insert({hole.y + inwards, hole.max().y - inwards});
        }
    auto inside = [](std::set<float>& lines, float first, float last) {
        std::erase_if(lines, [&](float line) { return line < first || line > last; });
    };
    inside(columns, all.x, all.max().x);
    inside(rows, all.y, all.max().y);
    Mesh mesh;
    int width = int(columns.size());
    for (float y : rows)
        for (float x : columns) {
            float dark = 1;
            for (auto& hole : holes) dark = std::min(dark, darkness(hole, {x, y}));
            int corner = int(mesh.corners.size());
            mesh.corners.push_back(Vec2(x, y));
            mesh.colours.push_back({1, 1, 1, dark});
            if (corner % width == 0 || corner < width) continue;
            for (int other :
                 {corner - width - 1, corner - width, corner, corner - width - 1, corner, corner - 1})
                mesh.triangles.push_back(other);
        }
    brush.draw(nullptr, mesh, node()->world(), shown);
}

}
