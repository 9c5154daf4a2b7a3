#include "engine/draw/PreparedPictures.h"

#include "engine/draw/PixelRow.h"

namespace engine {

namespace {

constexpr int largestPrepared = 4'000'000; // pixels; what is bigger is mostly off the screen

uint32_t multiplied(Pixel p) {
    auto times = [&](uint32_t part) { return (part * p.a + 127) / 255; };
    return times(p.r) | times(p.g) << 8 | times(p.b) << 16 | uint32_t(p.a) << 24;
}

// Repeats the outermost pixels in the border.
void fillBorder(Bitmap& bitmap) {
    for (int y = 0; y < bitmap.height; y++) {
        bitmap.row(y)[-1] = bitmap.row(y)[0];
        bitmap.row(y)[bitmap.width] = bitmap.row(y)[bitmap.width - 1];
    }
    std::copy_n(bitmap.row(0) - 1, bitmap.width + 2, bitmap.row(-1) - 1);
    std::copy_n(bitmap.row(bitmap.height - 1) - 1, bitmap.width + 2, bitmap.row(bitmap.height) - 1);
}

Bitmap cutOut(const Picture& picture, const Box& part) {
    Bitmap bitmap(part.right - part.left, part.top - part.bottom, 1);
    for (int y = 0; y < bitmap.height; y++) {
        const Pixel* from = &picture.pixels()[size_t(part.bottom + y) * picture.width + part.left];
        std::transform(from, from + bitmap.width, bitmap.row(y), multiplied);
    }
    fillBorder(bitmap);
    return bitmap;
}

// An odd last row or column is mixed with the border, which repeats it.
Bitmap halved(const Bitmap& from) {
    Bitmap half((from.width + 1) / 2, (from.height + 1) / 2, 1);
    for (int y = 0; y < half.height; y++)
        row::read(half.row(y), from, {1 << 16, (2 * y + 1) << 16, 2 << 16, 0}, half.width);
    fillBorder(half);
    return half;
}

void copy(Bitmap& to, const Box& clip, const Bitmap& from, int x, int y, Ink ink) {
    Box area = clip.cut({x, y, x + from.width, y + from.height});
    if (area.isEmpty()) return;
    for (int row = area.bottom; row < area.top; row++)
        row::lay(to.row(row) + area.left, from.row(row - y) + area.left - x, area.right - area.left, ink);
}

}

size_t PreparedPictures::Hash::operator()(const Key& key) const {
    uint64_t hash = key.stamp;
    auto add = [&](int n) { hash = (hash ^ uint32_t(n)) * 0x9e3779b97f4a7c15, hash ^= hash >> 29; };
    for (int n : key.part) add(n);
    for (int n : key.shape) add(n);
    return hash;
}

void PreparedPictures::add(Entry& entry, Bitmap bitmap) {
    bytes_ += bitmap.bytes();
    entry.bitmaps.push_back(std::move(bitmap));
}

PreparedPictures::Source PreparedPictures::source(const Picture& picture, const Box& part, double shrink) {
    Entry& entry = entries_[{picture.stamp(), {part.left, part.bottom, part.right, part.top}, {}}];
    entry.frame = frame_;
    if (entry.bitmaps.empty()) add(entry, cutOut(picture, part));
    // Four neighbours are mixed for each pixel drawn, so down to the half no pixel is left out.
    size_t halvings = 0;
    for (; shrink > 2.01; shrink /= 2) {
        const Bitmap& last = entry.bitmaps[halvings];
        if (last.width < 2 && last.height < 2) break;
        if (++halvings == entry.bitmaps.size()) add(entry, halved(last));
    }
    return {&entry.bitmaps[halvings], 1.0 / (1 << halvings)};
}

void PreparedPictures::draw(Bitmap& to, const Box& clip, const Picture& picture, const Box& part,
                            const Placement& placement, Ink ink) {
    auto quarters = [](Vec2 v) {
        return std::pair(int(std::lround(std::clamp(v.x, -1e6f, 1e6f) * 4)),
                         int(std::lround(std::clamp(v.y, -1e6f, 1e6f) * 4)));
    };
    auto [cornerX, cornerY] = quarters(placement.corner);
    auto [rightX, rightY] = quarters(placement.corner + placement.right);
    auto [upX, upY] = quarters(placement.corner + placement.up);
    // The shape is seen from the whole pixel at or below its corner.
    int x = cornerX >> 2, y = cornerY >> 2, width = part.right - part.left, height = part.top - part.bottom;
    Key key{picture.stamp(),
            {part.left, part.bottom, part.right, part.top},
            {cornerX & 3, cornerY & 3, rightX - 4 * x, rightY - 4 * y, upX - 4 * x, upY - 4 * y}};
    if (key.shape == std::array{0, 0, 4 * width, 0, 0, 4 * height}) {
        copy(to, clip, *source(picture, part, 1).pixels, x, y, ink);
        return;
    }

    Entry& entry = entries_[key];
    bool isNew = entry.frame == 0;
    entry.frame = frame_;
    if (entry.bitmaps.empty()) {
        auto corner = [&](int i) { return Vec2(float(key.shape[i]), float(key.shape[i + 1])) / 4; };
        Vec2 right = corner(2) - corner(0), up = corner(4) - corner(0);
        Source from = source(picture, part, std::max(width / right.length(), height / up.length()));
        auto stretch = [&](Bitmap& to, const Box& clip, int x, int y, Ink ink) {
            Vec2 start = corner(0) + Vec2(float(x), float(y));
            Vec2 three[] = {start, start + right, start + up};
            Vec2 four[] = {start, start + right, start + right + up, start + up};
            fillShape(to, clip, four,
                 {.picture = from.pixels,
                  .u = Slope::through(three, {0, width * from.scale, 0}),
                  .v = Slope::through(three, {0, 0, height * from.scale}),
                  .ink = ink});
        };
        Vec2 min = corner(0) + Vec2(std::min(right.x, 0.f) + std::min(up.x, 0.f),
                                    std::min(right.y, 0.f) + std::min(up.y, 0.f));
        Vec2 size(std::abs(right.x) + std::abs(up.x), std::abs(right.y) + std::abs(up.y));
        if (isNew || size.x * size.y > largestPrepared) {
            stretch(to, clip, x, y, ink);
            return;
        }
        entry.x = int(std::floor(min.x)), entry.y = int(std::floor(min.y));
        Bitmap prepared(int(size.x) + 2, int(size.y) + 2);
        stretch(prepared, {0, 0, prepared.width, prepared.height}, -entry.x, -entry.y, whiteInk);
        add(entry, std::move(prepared));
    }
    copy(to, clip, entry.bitmaps[0], x + entry.x, y + entry.y, ink);
}

void PreparedPictures::endFrame() {
    if (bytes_ > budget_)
        std::erase_if(entries_, [this](const auto& item) {
            if (item.second.frame == frame_) return false;
            for (const Bitmap& bitmap : item.second.bitmaps) bytes_ -= bitmap.bytes();
            return true;
        });
    frame_++;
}

}
