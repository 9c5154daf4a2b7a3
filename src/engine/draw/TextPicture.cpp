#include "engine/draw/TextPicture.h"

namespace engine {

namespace {

constexpr float boldness = 0.035f; // how much thicker <b> makes a letter, as a part of its size
constexpr float slant = 0.2f;      // how far <i> moves it to the right, for each unit of height

// For each pixel how far it lies within the nearest letter, and which letter that is. Letters that touch become one
// shape, so that no rim runs across its neighbour.
struct LetterField {
    int width, height;
    std::vector<float> depth;
    std::vector<const TextLayout::Letter*> letter;

    float at(int x, int y) const {
        return x < 0 || y < 0 || x >= width || y >= height ? -INFINITY : depth[size_t(y) * width + x];
    }
};

// The place of (0, 0) of a letter's field, and the rest of what is needed to read it.
struct Stamp {
    Vec2 corner;
    float pixels; // of the picture for one of the letter's field
    float grow;
};

void press(LetterField& field, const TextLayout::Letter& letter, const Stamp& stamp) {
    const Letters::Letter& shape = *letter.shape;
    float lean = letter.isSlanted ? slant : 0;
    int bottom = std::max(int(stamp.corner.y), 0);
    int top = std::min(int(std::ceil(stamp.corner.y + float(shape.height - 1) * stamp.pixels)), field.height);
    for (int y = bottom; y < top; y++) {
        float v = (float(y) + 0.5f - stamp.corner.y) / stamp.pixels - 0.5f;
        int row = int(v);
        if (v < 0 || row + 1 >= shape.height) continue;
        float up = v - float(row), moved = lean * (v - Letters::fieldMargin) * stamp.pixels;
        const float* lower = &shape.field[size_t(row) * shape.width];
        const float* upper = lower + shape.width;
        float start = stamp.corner.x + moved;
        int left = std::max(int(start), 0),
            right = std::min(int(start + float(shape.width) * stamp.pixels), field.width);
        for (int x = left; x < right; x++) {
            float u = (float(x) + 0.5f - start) / stamp.pixels - 0.5f;
            int column = int(u);
            if (u < 0 || column + 1 >= shape.width) continue;
            float along = u - float(column);
            float low = lower[column] + (lower[column + 1] - lower[column]) * along;
            float high = upper[column] + (upper[column + 1] - upper[column]) * along;
            float depth = (low + (high - low) * up) * stamp.pixels + stamp.grow;
            size_t pixel = size_t(y) * field.width + x;
            if (depth <= field.depth[pixel]) continue;
            field.depth[pixel] = depth;
            field.letter[pixel] = &letter;
        }
    }
}

float covered(float depth) { return std::clamp(depth + 0.5f, 0.f, 1.f); }

Pixel over(const Colour& top, float topShare, const Colour& bottom, float bottomShare) {
    float a = top.a * topShare, b = bottom.a * bottomShare * (1 - a), all = a + b;
    if (all <= 0) return {};
    auto byte = [](float part) { return uint8_t(std::clamp(part, 0.f, 1.f) * 255 + 0.5f); };
    return {byte((top.r * a + bottom.r * b) / all), byte((top.g * a + bottom.g * b) / all),
            byte((top.b * a + bottom.b * b) / all), byte(all)};
}

}

TextPicture TextPicture::draw(const TextLayout& layout, const TextLook& look, float scale) {
    float size = layout.letterSize() * scale, fieldPixel = size / Letters::fieldSize;
    float rim = look.rim * scale;
    Vec2 offset = look.rimOffset * scale;

    // Around all letters, without the outer parts of their fields that neither letter nor rim reaches.
    Vec2 min(INFINITY, INFINITY), max(-INFINITY, -INFINITY);
    for (auto& letter : layout.letters()) {
        float grow = (letter.shape->thicken / 2 + boldness) * size;
        float unused = Letters::fieldMargin * fieldPixel - grow - rim - 1;
        Vec2 corner = letter.place * scale + letter.shape->corner * size;
        Vec2 far = corner + Vec2(float(letter.shape->width), float(letter.shape->height)) * fieldPixel;
        float lean = letter.isSlanted ? slant * size : 0;
        min = {std::min(min.x, corner.x + unused - lean), std::min(min.y, corner.y + unused)};
        max = {std::max(max.x, far.x - unused + lean), std::max(max.y, far.y - unused)};
    }
    if (min.x >= max.x) return {};
    min = {std::floor(min.x + std::min(offset.x, 0.f)), std::floor(min.y + std::min(offset.y, 0.f))};
    max = {std::ceil(max.x + std::max(offset.x, 0.f)), std::ceil(max.y + std::max(offset.y, 0.f))};

    TextPicture result{Picture(int(max.x - min.x), int(max.y - min.y)), min / scale};
    Picture& picture = result.picture;
    LetterField field{picture.width, picture.height, std::vector<float>(picture.pixels().size(), -INFINITY),
                      std::vector<const TextLayout::Letter*>(picture.pixels().size())};
    for (auto& letter : layout.letters())
        press(field, letter,
              {letter.place * scale + letter.shape->corner * size - min, fieldPixel,
               (letter.shape->thicken / 2 + (letter.isBold ? boldness : 0)) * size});

    int right = int(std::lround(offset.x)), up = int(std::lround(offset.y));
    bool hasRim = look.rimColour.a > 0 && (rim > 0 || right != 0 || up != 0);
    for (int y = 0; y < picture.height; y++)
        for (int x = 0; x < picture.width; x++) {
            auto* letter = field.letter[size_t(y) * picture.width + x];
            float below = hasRim ? covered(field.at(x - right, y - up) + rim) : 0;
            if (!letter && below == 0) continue;
            picture.pixels()[size_t(y) * picture.width + x] =
                over(letter && letter->colour ? *letter->colour : look.colour, covered(field.at(x, y)),
                     look.rimColour, below);
        }
    return result;
}

}
