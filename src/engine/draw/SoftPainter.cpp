#include "engine/draw/SoftPainter.h"

#include <malloc.h>
#include <sys/mman.h>
#include <thread>
#include <unistd.h>

namespace engine {

namespace {

constexpr size_t pictureMemory = 96 << 20;

// Stretched pictures come and go by the megabyte, and memory that is fresh costs a fault for each of its pages, which can
// take longer than the drawing. So the program keeps what it had, has it in large pages, and touches them ahead of time.
class KeptMemory {
public:
    KeptMemory() {
        mallopt(M_MMAP_THRESHOLD, 32 << 20); // the largest that it takes
        mallopt(M_TRIM_THRESHOLD, std::numeric_limits<int>::max());
        grow(2 * pictureMemory, 0.5); // the game starts first
    }

    // Once a frame: what the game holds by itself grows with the player's island.
    void look() {
        if (++frame_ % 32 || !isHeap_) return; // asking takes up to a millisecond
        if (mallinfo2().keepcost < least) grow(4 * least, 0);
    }

private:
    static constexpr int least = 24 << 20;

    // The end of the heap, from which comes what finds no other place.
    void grow(size_t room, double patience) {
        auto end = [] { return reinterpret_cast<uintptr_t>(sbrk(0)) & -largePage; };
        uintptr_t begin = end();
        mallopt(M_TOP_PAD, int(room));
        void* volatile piece = std::malloc(least); // for the compiler it isn't for nothing
        std::free(piece);
        mallopt(M_TOP_PAD, 1 << 20);
        isHeap_ = end() > begin; // another allocator has its own ways
        if (!isHeap_) return;
        madvise(reinterpret_cast<void*>(begin), end() - begin, MADV_HUGEPAGE);
        std::thread([begin, end = end(), patience] {
            std::this_thread::sleep_for(std::chrono::duration<double>(patience));
            for (auto page = begin; page < end; page += largePage)
                madvise(reinterpret_cast<void*>(page), largePage, MADV_POPULATE_WRITE);
        }).detach();
    }

    static constexpr uintptr_t largePage = 2 << 20;
    bool isHeap_ = true;
    int frame_ = 0;
};

KeptMemory& keptMemory() {
    static KeptMemory memory;
    return memory;
}

Box wholePixels(const Rect& area) {
    auto round = [](float n) { return int(std::lround(std::clamp(n, -1e6f, 1e6f))); };
    return {round(area.x), round(area.y), round(area.max().x), round(area.max().y)};
}

}

SoftPainter::SoftPainter(int width, int height) : pictures_(pictureMemory) {
    keptMemory();
    resize(width, height);
}

void SoftPainter::resize(int width, int height) {
    screen_ = Bitmap(width, height);
    clip_ = {0, 0, width, height};
}

void SoftPainter::begin(const Colour& background) {
    clip_ = {0, 0, width(), height()};
    strokes_.begin(inkOf(background.withAlpha(1)));
}

void SoftPainter::end() {
    strokes_.paint(screen_);
    pictures_.endFrame();
    keptMemory().look();
}

void SoftPainter::clip(const Rect& area) { clip_ = wholePixels(area).cut({0, 0, width(), height()}); }

void SoftPainter::draw(const Picture& picture, const Rect& part, const Placement& placement, Ink ink) {
    Box pixels = wholePixels(part).cut({0, 0, picture.width, picture.height});
    if (!pixels.isEmpty() && ink != 0) pictures_.draw(strokes_, clip_, picture, pixels, placement, ink);
}

namespace {

// The part of the picture that the corners show. Its edges lie on a coarse grid, so that a mesh that changes a little needs
// no other one.
Box shownPart(const Picture& picture, std::span<const MeshCorner> corners) {
    constexpr int step = 64;
    std::vector<Vec2> points;
    for (auto& corner : corners)
        points.push_back({corner.picture.x * float(picture.width), corner.picture.y * float(picture.height)});
    Box box = boxAround(points);
    auto down = [](int n) { return n & -step; };
    Box whole{0, 0, picture.width, picture.height};
    Box part =
        whole.cut({down(box.left - 1), down(box.bottom - 1), down(box.right + step), down(box.top + step)});
    return part.isEmpty() ? whole : part;
}

}

void SoftPainter::draw(const Picture* picture, std::span<const MeshCorner> corners,
                       std::span<const int> triangles) {
    Box shown = picture && !corners.empty() ? shownPart(*picture, corners) : Box();
    for (size_t i = 0; i + 3 <= triangles.size(); i += 3) {
        const MeshCorner* corner[] = {&corners[triangles[i]], &corners[triangles[i + 1]],
                                      &corners[triangles[i + 2]]};
        Vec2 places[] = {corner[0]->place, corner[1]->place, corner[2]->place};
        auto slope = [&](auto value) {
            return Slope::through(places, {value(*corner[0]), value(*corner[1]), value(*corner[2])});
        };

        Filling filling;
        if (picture) {
            Slope u =
                slope([&](const MeshCorner& c) { return double(c.picture.x) * picture->width - shown.left; });
            Slope v = slope(
                [&](const MeshCorner& c) { return double(c.picture.y) * picture->height - shown.bottom; });
            double shrink = std::max(std::hypot(u.right, v.right), std::hypot(u.up, v.up));
            auto source = pictures_.source(*picture, shown, shrink);
            filling.picture = source.pixels;
            filling.u = u * source.scale;
            filling.v = v * source.scale;
        }

        std::array<Slope, 4> shades;
        if (corner[0]->ink == corner[1]->ink && corner[0]->ink == corner[2]->ink) {
            filling.ink = corner[0]->ink;
        } else {
            for (int part = 0; part < 4; part++)
                shades[part] = slope([&](const MeshCorner& c) { return (c.ink >> 8 * part & 0xff) / 255.0; });
            filling.shades = &shades;
        }
        strokes_.fill(clip_, places, filling);
    }
}

Picture SoftPainter::capture() {
    strokes_.paint(screen_);
    Picture picture(width(), height());
    std::memcpy(picture.pixels().data(), static_cast<const void*>(screen_.row(0)),
                picture.pixels().size() * sizeof(Pixel));
    return picture;
}

Picture SoftPainter::captureSmall(int shrink) {
    strokes_.paint(screen_);
    return shrunk(reinterpret_cast<const Pixel*>(screen_.row(0)), width(), height(), shrink);
}

}
