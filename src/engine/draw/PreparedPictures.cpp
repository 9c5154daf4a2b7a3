#include "engine/draw/PreparedPictures.h"

#include "engine/draw/PixelRow.h"

namespace engine {

namespace {

constexpr int largestPrepared = 1'000'000; // pixels; what is bigger is mostly off the screen
constexpr int largeShape = 20'000;         // pixels; from here on it must keep its form
constexpr int steadyFrames = 30;
constexpr int enoughForAFrame = 300'000; // pixels; the rest waits, so that no frame takes long
constexpr int steadyUses = 30;           // with one ink, which is then expected to stay

// The picture from (0, 0) to `reach`, to fill a shape with it.
Filling stretched(const Bitmap& from, Vec2 reach, const std::array<Vec2, 4>& corners, Ink ink) {
    Vec2 three[] = {corners[0], corners[1], corners[3]};
    return {.picture = &from,
            .u = Slope::through(three, {0, reach.x, 0}),
            .v = Slope::through(three, {0, 0, reach.y}),
            .ink = ink};
}

}

size_t PreparedPictures::Key::hash() const {
    uint64_t hash = stamp;
    auto add = [&](int n) { hash = (hash ^ uint32_t(n)) * 0x9e3779b97f4a7c15, hash ^= hash >> 29; };
    for (int n : part) add(n);
    for (int n : shape) add(n);
    return hash;
}

PreparedPictures::Source PreparedPictures::source(const Picture& picture, const Box& part, double shrink) {
    Key key{picture.stamp(), {part.left, part.bottom, part.right, part.top}, {}};
    std::vector<std::unique_ptr<Bitmap>>& sizes = sources_.use(key);
    auto add = [&](Bitmap bitmap) {
        sources_.charge(key, bitmap.bytes());
        sizes.push_back(std::make_unique<Bitmap>(std::move(bitmap)));
    };
    if (sizes.empty())
        add(Bitmap::of(picture, part.left, part.bottom, part.right - part.left, part.top - part.bottom));
    // Four neighbours are mixed for each pixel drawn, so down to the half no pixel is left out.
    size_t halvings = 0;
    for (; shrink > 2.01; shrink /= 2) {
        const Bitmap& last = *sizes[halvings];
        if (last.width < 2 && last.height < 2) break;
        if (++halvings == sizes.size()) add(last.halved());
    }
    return {sizes[halvings].get(), 1.f / float(1 << halvings)};
}

bool PreparedPictures::wasSeen(size_t shape) {
    return std::exchange(seen_[shape % seen_.size()], shape) == shape;
}

bool PreparedPictures::keepsForm(const Key& picture, const Placement& placement) {
    auto quarters = [](float n) { return int(std::lround(std::clamp(n, -1e6f, 1e6f) * 4)); };
    Key key = picture;
    key.shape = {quarters(placement.right.x), quarters(placement.right.y), quarters(placement.up.x),
                 quarters(placement.up.y)};
    size_t hash = key.hash();
    Form& form = forms_[hash % forms_.size()];
    if (form.hash != hash || form.last + 1 < frame_) form = {hash, frame_, frame_};
    form.last = frame_;
    return frame_ - form.since >= steadyFrames;
}

void PreparedPictures::draw(Strokes& to, const Box& clip, const Picture& picture, const Box& part,
                            const Placement& placement, Ink ink) {
    // Each corner is rounded by itself, so that neighbours agree on it.
    auto quarters = [](float n) { return int(std::lround(std::clamp(n, -1e6f, 1e6f) * 4)); };
    auto [start, right, up] = placement;
    Vec2 corners[] = {start, start + right, start + right + up, start + up};
    // The shape is seen from the whole pixel at or below its first corner.
    int x = quarters(start.x) >> 2, y = quarters(start.y) >> 2;
    Key key{picture.stamp(), {part.left, part.bottom, part.right, part.top}, {}};
    for (int i = 0; i < 4; i++) {
        key.shape[2 * i] = quarters(corners[i].x) - 4 * x;
        key.shape[2 * i + 1] = quarters(corners[i].y) - 4 * y;
    }
    int width = part.right - part.left, height = part.top - part.bottom;
    if (key.shape == std::array{0, 0, 4 * width, 0, 4 * width, 4 * height, 0, 4 * height}) {
        to.copy(clip, *source(picture, part, 1).pixels, x, y, ink);
        return;
    }

    auto cornersFrom = [&key](int x, int y) {
        std::array<Vec2, 4> corners;
        for (int i = 0; i < 4; i++)
            corners[i] =
                Vec2(float(key.shape[2 * i]) / 4 + float(x), float(key.shape[2 * i + 1]) / 4 + float(y));
        return corners;
    };
    std::array<Vec2, 4> shape = cornersFrom(x, y);
    Box around = boxAround(shape);
    if (clip.cut(around).isEmpty()) return;

    int wide = around.right - around.left, high = around.top - around.bottom;
    bool isSteady = double(wide) * high < largeShape || keepsForm(key, placement);
    Shape* known = shapes_.find(key);
    if (!known) {
        double shrink = std::max(width / distance(shape[0], shape[1]), height / distance(shape[0], shape[3]));
        Source from = source(picture, part, shrink);
        Vec2 reach = Vec2(float(width), float(height)) * from.scale;
        if (!wasSeen(key.hash()) || !isSteady || preparedPixels_ > enoughForAFrame ||
            double(wide) * high > largestPrepared) {
            to.fill(clip, shape, stretched(*from.pixels, reach, shape, ink));
            return;
        }
        preparedPixels_ += wide * high;
        Bitmap prepared(wide, high);
        auto inside = cornersFrom(x - around.left, y - around.bottom);
        fillShape(prepared, {0, 0, wide, high}, inside, stretched(*from.pixels, reach, inside, whiteInk));
        known = &shapes_.use(key);
        shapes_.charge(key, prepared.bytes());
        known->pixels = std::move(prepared);
    }
    if (ink == whiteInk || ink == whiteLight)
        to.copy(clip, known->pixels, around.left, around.bottom, ink);
    else
        copyInked(to, clip, key, *known, around.left, around.bottom, ink);
}

void PreparedPictures::copyInked(Strokes& to, const Box& clip, const Key& key, Shape& shape, int x, int y,
                                 Ink ink) {
    if (std::exchange(shape.ink, ink) != ink) shape.uses = 0;
    int width = shape.pixels.width, height = shape.pixels.height;
    bool mustWait = preparedPixels_ > enoughForAFrame || shape.lastInked == frame_;
    if (shape.uses < steadyUses || (shape.uses == steadyUses && mustWait)) {
        shape.uses = std::min(shape.uses + 1, steadyUses);
        return to.copy(clip, shape.pixels, x, y, ink);
    }
    if (shape.uses == steadyUses) {
        preparedPixels_ += width * height;
        if (shape.inked.width == 0) shapes_.charge(key, shape.pixels.bytes());
        shape.inked = Bitmap(width, height);
        for (int y = 0; y < height; y++) row::lay(shape.inked.row(y), shape.pixels.row(y), width, ink);
        shape.uses++;
    }
    shape.lastInked = frame_;
    to.copy(clip, shape.inked, x, y, ink >> 24 == 0 ? whiteLight : whiteInk);
}

}
