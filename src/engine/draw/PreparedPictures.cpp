#include "engine/draw/PreparedPictures.h"

#include "engine/draw/PixelRow.h"

namespace engine {

namespace {

constexpr int largestPrepared = 4'000'000; // pixels; what is bigger is mostly off the screen
constexpr size_t entryBytes = 200;         // about what an entry takes by itself

void copy(Bitmap& to, const Box& clip, const Bitmap& from, int x, int y, Ink ink) {
    Box area = clip.cut({x, y, x + from.width, y + from.height});
    if (area.isEmpty()) return;
    for (int row = area.bottom; row < area.top; row++)
        row::lay(to.row(row) + area.left, from.row(row - y) + area.left - x, area.right - area.left, ink);
}

// Fills the placement with the picture from (0, 0) to `reach`.
void stretch(Bitmap& to, const Box& clip, const Bitmap& from, Vec2 reach, const Placement& placement,
             Ink ink) {
    auto [a, right, up] = placement;
    Vec2 three[] = {a, a + right, a + up}, four[] = {a, a + right, a + right + up, a + up};
    fillShape(to, clip, four,
              {.picture = &from,
               .u = Slope::through(three, {0, reach.x, 0}),
               .v = Slope::through(three, {0, 0, reach.y}),
               .ink = ink});
}

}

size_t PreparedPictures::Hash::operator()(const Key& key) const {
    uint64_t hash = key.stamp;
    auto add = [&](int n) { hash = (hash ^ uint32_t(n)) * 0x9e3779b97f4a7c15, hash ^= hash >> 29; };
    for (int n : key.part) add(n);
    for (int n : key.shape) add(n);
    return hash;
}

PreparedPictures::Entry& PreparedPictures::entry(const Key& key) {
    auto [found, isNew] = entries_.try_emplace(key);
    if (isNew) bytes_ += entryBytes;
    found->second.frame = frame_;
    return found->second;
}

void PreparedPictures::add(Entry& entry, Bitmap bitmap) {
    bytes_ += bitmap.bytes();
    entry.bitmaps.push_back(std::move(bitmap));
}

PreparedPictures::Source PreparedPictures::source(const Picture& picture, const Box& part, double shrink) {
    Entry& entry = this->entry({picture.stamp(), {part.left, part.bottom, part.right, part.top}, {}});
    if (entry.bitmaps.empty())
        add(entry,
            Bitmap::of(picture, part.left, part.bottom, part.right - part.left, part.top - part.bottom));
    // Four neighbours are mixed for each pixel drawn, so down to the half no pixel is left out.
    size_t halvings = 0;
    for (; shrink > 2.01; shrink /= 2) {
        const Bitmap& last = entry.bitmaps[halvings];
        if (last.width < 2 && last.height < 2) break;
        if (++halvings == entry.bitmaps.size()) add(entry, last.halved());
    }
    return {&entry.bitmaps[halvings], 1.f / float(1 << halvings)};
}

void PreparedPictures::draw(Bitmap& to, const Box& clip, const Picture& picture, const Box& part,
                            const Placement& placement, Ink ink) {
    auto quarters = [](float n) { return int(std::lround(std::clamp(n, -1e6f, 1e6f) * 4)); };
    Vec2 a = placement.corner, b = a + placement.right, c = a + placement.up;
    // The shape is seen from the whole pixel at or below its corner.
    int x = quarters(a.x) >> 2, y = quarters(a.y) >> 2;
    Key key{picture.stamp(),
            {part.left, part.bottom, part.right, part.top},
            {quarters(a.x) - 4 * x, quarters(a.y) - 4 * y, quarters(b.x) - 4 * x, quarters(b.y) - 4 * y,
             quarters(c.x) - 4 * x, quarters(c.y) - 4 * y}};
    int width = part.right - part.left, height = part.top - part.bottom;
    if (key.shape == std::array{0, 0, 4 * width, 0, 0, 4 * height}) {
        copy(to, clip, *source(picture, part, 1).pixels, x, y, ink);
        return;
    }

    a = Vec2(float(key.shape[0]), float(key.shape[1])) / 4;
    Vec2 right = Vec2(float(key.shape[2]), float(key.shape[3])) / 4 - a;
    Vec2 up = Vec2(float(key.shape[4]), float(key.shape[5])) / 4 - a;
    Vec2 min = a + Vec2(std::min({0.f, right.x, up.x, right.x + up.x}),
                        std::min({0.f, right.y, up.y, right.y + up.y}));
    Vec2 size(std::abs(right.x) + std::abs(up.x), std::abs(right.y) + std::abs(up.y));
    int left = int(std::floor(min.x)), bottom = int(std::floor(min.y));
    Box around{x + left, y + bottom, x + left + int(size.x) + 2, y + bottom + int(size.y) + 2};
    if (clip.cut(around).isEmpty()) return;

    Entry& entry = this->entry(key);
    if (entry.bitmaps.empty()) {
        Source from = source(picture, part, std::max(width / right.length(), height / up.length()));
        Vec2 reach = Vec2(float(width), float(height)) * from.scale;
        if (!entry.seen || size.x * size.y > largestPrepared) {
            entry.seen = true;
            stretch(to, clip, *from.pixels, reach, {a + Vec2(float(x), float(y)), right, up}, ink);
            return;
        }
        Bitmap prepared(around.right - around.left, around.top - around.bottom);
        stretch(prepared, {0, 0, prepared.width, prepared.height}, *from.pixels, reach,
                {a - Vec2(float(left), float(bottom)), right, up}, whiteInk);
        add(entry, std::move(prepared));
    }
    copy(to, clip, entry.bitmaps[0], around.left, around.bottom, ink);
}

void PreparedPictures::endFrame() {
    if (bytes_ > budget_)
        std::erase_if(entries_, [this](const auto& item) {
            if (item.second.frame == frame_) return false;
            bytes_ -= entryBytes;
            for (const Bitmap& bitmap : item.second.bitmaps) bytes_ -= bitmap.bytes();
            return true;
        });
    frame_++;
}

}
