#include "lobby/scenarios/HintMask.h"

#include "engine/draw/Brush.h"

namespace game {

DESCRIBE(HintMask) { d.base<Graphic>(); }

// In bands, each as high as the holes in it stay the same.
void HintMask::paint(Brush& brush, const Colour& shown) {
    Mesh mesh;
    auto add = [&mesh](float left, float bottom, float right, float top) {
        if (left >= right || bottom >= top) return;
        int first = int(mesh.corners.size());
        for (Vec2 corner : {Vec2(left, bottom), Vec2(right, bottom), Vec2(right, top), Vec2(left, top)})
            mesh.corners.push_back(corner);
        for (int corner : {0, 1, 2, 0, 2, 3}) mesh.triangles.push_back(first + corner);
    };
    Rect all = rect();
    std::set<float> edges{all.y, all.max().y};
    for (auto& hole : holes) edges.insert({hole.y, hole.max().y});
    auto fromLeft = holes;
    std::ranges::sort(fromLeft, {}, &Rect::x);
    for (auto edge = edges.begin(); std::next(edge) != edges.end(); ++edge) {
        float bottom = *edge, top = *std::next(edge), left = all.x;
        for (auto& hole : fromLeft) {
            if (hole.y > bottom || hole.max().y < top) continue;
            add(left, bottom, hole.x, top);
            left = std::max(left, hole.max().x);
        }
        add(left, bottom, all.max().x, top);
    }
    brush.draw(nullptr, mesh, node()->world(), shown);
}

}
