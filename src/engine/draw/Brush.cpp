/*
 * Projects shapes through the view and hands them to the painter with an ink made of the caller's
 * colour, the tint and the blend. start() must come before use(), which works on the tint that
 * start() left. A sprite is drawn as one or more parts of its picture, and drawSharp() falls back
 * to the ordinary way when the picture isn't seen at its own size. With perspective, a shape with
 * a corner at or behind the camera is left out whole.
 */
#include "engine/draw/Brush.h"

namespace engine {

void Brush::use(const Ref<Material>& material) {
    if (!material) return;
    // Only the alpha of the old tint stays, as a factor: a thing faded to 0.5 with a material of
    // alpha 0.8 gets 0.4.
    tint_ = material->colour.withAlpha(material->colour.a * tint_.a);
    blend_ = material->blend;
}

void Brush::draw(const Picture& picture, const Rect& part, const Affine& place, const Rect& area,
                 const Colour& colour) {
    Ink ink = inkOf(colour * tint_, blend_);
    // By the painter's rule an ink of 0 adds nothing and covers nothing, so the projection can be
    // spared.
    if (ink == 0) return;
    Vec3 corner = place.point(area.min()), right = place.x * area.width, up = place.y * area.height;
    if (view_.isOrthographic) {
        painter_.draw(picture, part,
                      {view_.toScreen(corner).xy(), view_.wayToScreen(right), view_.wayToScreen(up)}, ink);
        return;
    }
    // With perspective the picture may run to a vanishing point; two triangles come close enough.
    Vec3 places[] = {corner, corner + right, corner + right + up, corner + up};
    Vec2 size(float(picture.width), float(picture.height)), min = part.min(), max = part.max();
    Vec2 points[] = {min, {max.x, min.y}, max, {min.x, max.y}};
    MeshCorner corners[4];
    for (int i = 0; i < 4; i++) {
        Vec3 screen = view_.toScreen(places[i]);
        if (screen.z <= 0) return; // reaches behind the camera
        corners[i] = {screen.xy(), {points[i].x / size.x, points[i].y / size.y}, ink};
    }
    constexpr int triangles[] = {0, 1, 2, 0, 2, 3};
    painter_.draw(&picture, corners, triangles);
}

void Brush::draw(const Sprite& sprite, const Affine& place, const Colour& colour) {
    if (!sprite.texture) return;
    Rect whole = sprite.bounds();
    if (sprite.pieces.empty()) draw(*sprite.texture, sprite.rect, place, whole, colour);
    for (auto& [rect, at] : sprite.pieces) {
        // Pieces are given in pixels. With 100 pixels per unit, one that is 50 wide at x 20 starts
        // 0.2 units from the sprite's left edge and is 0.5 wide.
        Vec2 size = rect.size() / sprite.pixelsPerUnit;
        draw(*sprite.texture, rect, place, {whole.min() + at / sprite.pixelsPerUnit, size}, colour);
    }
}

void Brush::draw(const Picture* picture, const Mesh& mesh, const Affine& place, const Colour& colour) {
    corners_.clear();
    for (size_t i = 0; i < mesh.corners.size(); i++) {
        Vec3 screen = view_.toScreen(place.point(mesh.corners[i]));
        if (!view_.isOrthographic && screen.z <= 0) return;
        Colour own = i < mesh.colours.size() ? mesh.colours[i] : Colour();
        Vec2 point = i < mesh.texturePoints.size() ? mesh.texturePoints[i] : Vec2();
        corners_.push_back({screen.xy(), point, inkOf(own * colour * tint_, blend_)});
    }
    auto isCorner = [&](int i) { return i >= 0 && i < int(corners_.size()); };
    // One index out of range drops the whole mesh, because painters may look up corners by these
    // numbers without a check.
    if (std::ranges::all_of(mesh.triangles, isCorner)) painter_.draw(picture, corners_, mesh.triangles);
}

void Brush::drawSharp(const Picture& picture, const Affine& place, Vec2 corner, float scale,
                      const Colour& colour) {
    Vec2 size(float(picture.width), float(picture.height));
    Rect area(corner, size / scale);
    Vec2 right = view_.wayToScreen(place.x * area.width), up = view_.wayToScreen(place.y * area.height);
    // Neither side may end half a pixel or more from where the unscaled, upright picture would
    // end; this also rules out turned and mirrored ones.
    bool isOwnSize =
        view_.isOrthographic && distance(right, {size.x, 0}) < 0.5f && distance(up, {0, size.y}) < 0.5f;
    if (!isOwnSize) return draw(picture, {{}, size}, place, area, colour);
    Vec2 start = view_.toScreen(place.point(corner)).xy();
    painter_.draw(picture, {{}, size}, {{std::round(start.x), std::round(start.y)}, {size.x, 0}, {0, size.y}},
                  inkOf(colour * tint_, blend_));
}

float Brush::pixelsPerUnit(const Affine& place) const {
    Vec2 origin = view_.toScreen(place.origin).xy();
    auto length = [&](Vec3 axis) { return distance(view_.toScreen(place.origin + axis).xy(), origin); };
    return std::max(length(place.x), length(place.y));
}

}
