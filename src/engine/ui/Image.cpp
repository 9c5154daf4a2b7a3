/*
 * Draws a sprite or a plain rectangle, whole or filled in part. paint() picks the way: a clock
 * that isn't full goes to paintClock() as a fan of triangles, a sliced sprite to paintSliced() as
 * up to nine pieces, and the rest is a single rectangle cut by filled(). Places are in the node's
 * own space, y up, and its world matrix is handed to the brush.
 */
#include "engine/ui/Image.h"

#include "engine/base/Maths.h"
#include "engine/draw/Brush.h"

namespace engine {

DESCRIBE(Image) {
    d.base<Graphic>();
    d.field("sprite", &Image::sprite);
    d.field("sliced", &Image::sliced);
    d.field("fillAmount", &Image::fillAmount);
    d.field("fillKind", &Image::fillKind);
}
DESCRIBE_ENUM(FillKind, None, Right, Left, Up, Down, Clock);

namespace {

// The part of a rectangle that is filled from one side.
Rect filled(Rect area, FillKind kind, float amount) {
    // Left and Down grow from the far side, so the start moves too: Left with 0.25 of a width of
    // 100 covers 75 to 100.
    if (kind == FillKind::Left) area.x += area.width * (1 - amount);
    if (kind == FillKind::Down) area.y += area.height * (1 - amount);
    if (kind == FillKind::Left || kind == FillKind::Right) area.width *= amount;
    if (kind == FillKind::Up || kind == FillKind::Down) area.height *= amount;
    return area;
}

// The edge of the unit square around its middle, clockwise from the top; share 0..1 by angle.
Vec2 onSquare(float share) {
    float angle = share * 2 * pi;
    Vec2 way(std::sin(angle), std::cos(angle));
    // Dividing by the longer side brings the point onto the edge, where one coordinate is half a
    // unit. A share of 0.125 is 45 degrees and gives the corner (0.5, 0.5).
    return way / (2 * std::max(std::abs(way.x), std::abs(way.y)));
}

}

void Image::paint(Brush& brush, const Colour& shown) {
    float amount = fillKind == FillKind::None ? 1 : std::clamp(fillAmount, 0.f, 1.f);
    Rect area = rect();
    if (amount <= 0 || area.width <= 0 || area.height <= 0) return;
    // Comes before the slicing, so a clock that is partly filled ignores `sliced`. At 1 it is
    // drawn like any whole image.
    if (fillKind == FillKind::Clock && amount < 1) return paintClock(brush, area, shown);
    if (sprite && sprite->texture) {
        if (sliced) return paintSliced(brush, filled(area, fillKind, amount), shown);
        // The sprite's part and the place are cut alike, so the picture is uncovered bit by bit
        // instead of squeezed.
        brush.draw(*sprite->texture, filled(sprite->rect, fillKind, amount), node()->world(),
                   filled(area, fillKind, amount), shown);
    } else {
        area = filled(area, fillKind, amount);
        Mesh mesh;
        mesh.corners = {area.min(), {area.max().x, area.y}, area.max(), {area.x, area.max().y}};
        mesh.triangles = {0, 1, 2, 0, 2, 3};
        brush.draw(nullptr, mesh, node()->world(), shown);
    }
}

// Corners keep their size, edges stretch along one side, the middle along both.
void Image::paintSliced(Brush& brush, const Rect& area, const Colour& shown) const {
    auto [left, bottom, right, top] = sprite->border;
    float unit = 100 / sprite->pixelsPerUnit; // canvas units for a pixel
    // If both borders don't fit, they shrink together: 20 and 20 units in a width of 20 give 0.5.
    // The smaller share serves both directions, so corners keep their shape, and the 1e-3 avoids a
    // division by 0 without borders.
    float narrow = std::min(1.f, std::min(area.width / std::max((left + right) * unit, 1e-3f),
                                          area.height / std::max((top + bottom) * unit, 1e-3f)));
    const Rect& part = sprite->rect;
    float fromX[] = {part.x, part.x + left, part.max().x - right, part.max().x};
    float fromY[] = {part.y, part.y + bottom, part.max().y - top, part.max().y};
    unit *= narrow;
    float toX[] = {area.x, area.x + left * unit, area.max().x - right * unit, area.max().x};
    float toY[] = {area.y, area.y + bottom * unit, area.max().y - top * unit, area.max().y};
    for (int y = 0; y < 3; ++y)
        for (int x = 0; x < 3; ++x) {
            Rect from(fromX[x], fromY[y], fromX[x + 1] - fromX[x], fromY[y + 1] - fromY[y]);
            Rect to(toX[x], toY[y], toX[x + 1] - toX[x], toY[y + 1] - toY[y]);
            // A border of 0 leaves empty pieces, which are skipped.
            if (from.width > 0 && from.height > 0 && to.width > 0 && to.height > 0)
                brush.draw(*sprite->texture, from, node()->world(), to, shown);
        }
}

// A fan around the middle, clockwise from the top.
void Image::paintClock(Brush& brush, const Rect& area, const Colour& shown) const {
    const Picture* picture = sprite ? sprite->texture.get() : nullptr;
    Mesh mesh;
    auto add = [&](Vec2 point) { // around the middle of the unit square
        mesh.corners.push_back(area.centre() + point * area.size());
        if (!picture) return;
        // The same point is taken on the sprite's rectangle, then divided by the size of the whole
        // texture, as texture points run from 0 to 1.
        Vec2 pixel = sprite->rect.centre() + point * sprite->rect.size();
        mesh.texturePoints.push_back({pixel.x / float(picture->width), pixel.y / float(picture->height)});
    };
    add({});
    // The top and the square's corners that the hand has passed. At 0.5 these are 0, 0.125 and
    // 0.375, and the hand itself closes the fan with three triangles. paint() comes here only with
    // an amount between 0 and 1, so the unclamped field is fine.
    for (float share : {0.f, 0.125f, 0.375f, 0.625f, 0.875f})
        if (share < fillAmount) add(onSquare(share));
    add(onSquare(fillAmount));
    for (int i = 1; i + 1 < int(mesh.corners.size()); ++i)
        mesh.triangles.insert(mesh.triangles.end(), {0, i, i + 1});
    brush.draw(picture, mesh, node()->world(), shown);
}

}
