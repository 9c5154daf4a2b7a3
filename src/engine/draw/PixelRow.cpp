#include "engine/draw/PixelRow.h"

namespace engine::row {

namespace usual { // as every processor can
#define VECTOR_BYTES 16
#include "engine/draw/PixelLoops.h"
#undef VECTOR_BYTES
}

#if defined(__x86_64__) && !defined(__clang__) // which names the same things otherwise
#pragma GCC push_options
#pragma GCC target("avx2")
namespace wide { // twice as many pixels at once
#define VECTOR_BYTES 32
#include "engine/draw/PixelLoops.h"
#undef VECTOR_BYTES
}
#pragma GCC pop_options
static const bool isWide = __builtin_cpu_supports("avx2");
#else
namespace wide = usual;
static constexpr bool isWide = false;
#endif

// What wide vectors leave over is done by the others, which waste less on it.
static int doneWide(int count) { return isWide ? count - count % wide::pixelsAtOnce : 0; }

void multiplyAlpha(uint32_t* to, const uint32_t* from, int count) {
    int done = doneWide(count);
    if (done) wide::multiplyAlpha(to, from, done);
    usual::multiplyAlpha(to + done, from + done, count - done);
}

void lay(uint32_t* to, const uint32_t* from, int count, Ink ink) {
    int done = doneWide(count);
    if (done) wide::lay(to, from, done, ink);
    usual::lay(to + done, from + done, count - done, ink);
}

// The walk along a row, without what is empty at both ends: first the two rows around it are mixed, then neighbours in the
// result.
static Range readLevel(uint32_t* to, const Bitmap& from, Walk walk, int count) {
    int32_t u = walk.u - 0x8000, v = walk.v - 0x8000;
    auto columnAt = [&](int step) { return (u + step * walk.du) >> 16; };
    auto stepsTo = [&](int column) { return ((column << 16) - u + walk.du - 1) / walk.du; };
    Range seen = from.seen(v >> 16);
    int begin = columnAt(0) + 1 < seen.begin ? std::min(stepsTo(seen.begin - 1), count) : 0;
    int end = columnAt(count - 1) >= seen.end ? std::max(stepsTo(seen.end), begin) : count;
    if (begin == end) return {0, 0};
    begin = std::min(begin, count - 4);
    end = std::max(end, begin + 4);

    int first = columnAt(begin), length = columnAt(end - 1) + 2 - first;
    static thread_local std::vector<uint32_t> buffer;
    size_t room = size_t(length + 2 * wide::pixelsAtOnce); // some more than needed are loaded
    if (buffer.size() < room) buffer.resize(room);
    uint32_t* row = buffer.data();
    const uint32_t *low = from.row(v >> 16) + first, *high = low + from.stride();
    constexpr int ahead = 5, lineOfMemory = 16; // the processor doesn't foresee by itself where rows begin
    const uint32_t* later = from.row(std::min((v >> 16) + ahead, from.height)) + first;
    for (int i = 0; i < length; i += lineOfMemory) __builtin_prefetch(later + i);
    uint32_t share = uint32_t(v) >> 8 & 0xff;
    int done = doneWide(length);
    if (done) wide::mixRows(row, low, high, done, share);
    usual::mixRows(row + done, low + done, high + done, length - done, share);
    bool goesWide = isWide && end - begin >= wide::pixelsAtOnce && walk.du <= wide::longestStep;
    (goesWide ? wide::readRow : usual::readRow)(to + begin, row - first, u + begin * walk.du, walk.du,
                                                end - begin);
    return {begin, end};
}

Range read(uint32_t* to, const Bitmap& from, Walk walk, int count) {
    if (count >= 4 && walk.dv == 0 && walk.du > 0) return readLevel(to, from, walk, count);
    if (count >= 4 && walk.dv == 0 && walk.du < 0) { // mirrored
        auto [begin, end] = readLevel(to, from, {walk.u + (count - 1) * walk.du, walk.v, -walk.du, 0}, count);
        std::reverse(to, to + count);
        return {count - end, count - begin};
    }
    if (count < 4) {
        uint32_t four[4];
        for (int i = 0; i < count; i++) {
            read(four, from, {walk.u + i * walk.du, walk.v + i * walk.dv, 0, 0}, 4);
            to[i] = four[0];
        }
        return {0, count};
    }

    using namespace usual;
    auto neighbours = [](const uint32_t* left) {
        uint64_t both;
        std::memcpy(&both, left, sizeof both);
        return both;
    };
    using Pairs = uint64_t __attribute__((vector_size(16)));
    const uint32_t* start = from.row(0);
    const ptrdiff_t stride = from.stride();

    // Two points with what is above them.
    struct Two {
        uint64_t low[2], high[2];
        bool isEmpty() const { return (low[0] | low[1] | high[0] | high[1]) == 0; }
    };
    auto readTwo = [&](int32_t u, int32_t v) {
        const uint32_t* a = start + (v >> 16) * stride + (u >> 16);
        const uint32_t* b = start + ((v + walk.dv) >> 16) * stride + ((u + walk.du) >> 16);
        return Two{{neighbours(a), neighbours(b)}, {neighbours(a + stride), neighbours(b + stride)}};
    };
    // Left and right are still to be mixed by `shareU`.
    auto mixTwo = [&](const Two& two, int32_t u, int32_t v, Pixels& shareU) {
        uint32_t shareA = v >> 8 & 0xff, shareB = (v + walk.dv) >> 8 & 0xff;
        shareU = Pixels{uint32_t(u) >> 8 & 0xff, uint32_t(u + walk.du) >> 8 & 0xff};
        return join(mix(split((Pixels)Pairs{two.low[0], two.low[1]}),
                        split((Pixels)Pairs{two.high[0], two.high[1]}),
                        spread(Pixels{shareA, shareA, shareB, shareB})));
    };
    for (int i = 0; i < count; i += 4) {
        i = std::min(i, count - 4); // the last four may overlap those before
        // The four pixels around a point are those whose centres are around it.
        int32_t u = walk.u + i * walk.du - 0x8000, v = walk.v + i * walk.dv - 0x8000;
        int32_t nextU = u + 2 * walk.du, nextV = v + 2 * walk.dv;
        Two first = readTwo(u, v), second = readTwo(nextU, nextV);
        if (first.isEmpty() && second.isEmpty()) {
            store(to + i, Pixels{});
            continue;
        }
        Pixels shareA, shareB;
        Pixels a = mixTwo(first, u, v, shareA), b = mixTwo(second, nextU, nextV, shareB);
        store(to + i, join(mix(split(__builtin_shufflevector(a, b, 0, 2, 4, 6)),
                               split(__builtin_shufflevector(a, b, 1, 3, 5, 7)),
                               spread(__builtin_shufflevector(shareA, shareB, 0, 1, 4, 5)))));
    }
    return {0, count};
}

void shade(uint32_t* pixels, int count, const std::array<float, 4>& first, const std::array<float, 4>& step) {
    for (int i = 0; i < count; i++) {
        uint32_t result = 0;
        for (int part = 0; part < 4; part++) {
            float ink = std::clamp(first[part] + step[part] * float(i), 0.f, 1.f);
            uint32_t value = pixels[i] >> 8 * part & 0xff;
            result |= uint32_t(float(value) * ink + 0.5f) << 8 * part;
        }
        pixels[i] = result;
    }
}

}
